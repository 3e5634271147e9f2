/*
 * Loads the people who may be invited to an activity and lists the first few, each with a button
 * that invites them in a chat. A successful invitation is remembered here, which takes the person
 * out of the list and lets the next candidate move up. The outer component only gives the inner
 * one a key made of the activity's id, so the remembered people and the running spinner don't
 * carry over to another activity.
 */
import { useState } from 'react'
import { View } from 'react-native'

import { useLoad } from '@/lib/async/useLoad'
import type { InviteCandidate } from '@/lib/records'
import { Avatar } from '@/ui/faces/Avatar'
import { RowButton } from '@/ui/buttons/RowButton'
import { Spinner } from '@/ui/states/Spinner'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { inviteCandidates, inviteInChat } from './invitations'
import type { ActivityFacts } from './useActivityShareSheet'

interface Props {
  facts: ActivityFacts
  limit?: number
  title: string
  caption?: string
  /**
   * Called after a successful invitation only.
   */
  onInvited?: (userId: string) => void
}

/** People the host may still invite, each with one tap. Takes no room when there is nobody left. */
export function InviteFaces({ facts, ...list }: Props) {
  // Another activity starts with a list of its own.
  return <Candidates key={facts.id} facts={facts} {...list} />
}

function Candidates({ facts, limit = 3, title, caption, onInvited }: Props) {
  const styles = useStyles()
  // Undefined means still loading and shows the spinner. A failed load gives an empty list, so the
  // block then disappears without a message.
  const candidates = useLoad(() => inviteCandidates(facts.id), [facts.id]).data
  // The loaded list isn't fetched again after an invitation, so its invited flags need this
  // addition.
  const [invitedIds, setInvitedIds] = useState<string[]>([])
  const [runningId, setRunningId] = useState<string>()

  const invite = async (person: InviteCandidate) => {
    setRunningId(person.id)
    const isInvited = await inviteInChat(facts, person)
    // Cleared before the outcome is looked at, so the button comes back after a failure and the
    // host can try again.
    setRunningId(undefined)
    if (!isInvited) return
    // Builds on the latest list, since others may have been added during the wait.
    setInvitedIds(ids => [...ids, person.id])
    onInvited?.(person.id)
  }

  if (!candidates) return <Spinner tone="muted" style={styles.loading} />

  // Filters first and cuts afterwards. With a limit of 3 and five candidates, inviting the first
  // shows the second to the fourth; the other way round the list would shrink to two.
  const shown = candidates.filter(({ id, invited }) => !invited && !invitedIds.includes(id)).slice(0, limit)
  if (shown.length === 0) return null

  return (
    <View style={styles.list}>
      <View>
        <Text role="heading" level={2} style={styles.title}>
          {title}
        </Text>
        {!!caption && <Text style={styles.muted}>{caption}</Text>}
      </View>
      {shown.map(person => (
        <View key={person.id} style={styles.row}>
          <Avatar {...person} size={44} />
          <View style={styles.person}>
            <Text numberOfLines={1} style={styles.name}>
              {person.name}
            </Text>
            <Text style={styles.muted}>{person.source === 'circle' ? 'ваш круг' : 'были вместе на встрече'}</Text>
          </View>
          {person.id === runningId ? (
            <Spinner tone="muted" />
          ) : (
            <RowButton label="Позвать" onPress={() => invite(person)} />
          )}
        </View>
      ))}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  loading: { marginVertical: 16 },
  list: { gap: 12 },
  title: TEXT.title(theme),
  muted: TEXT.meta(theme),
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  person: { flex: 1 },
  name: TEXT.strong(theme),
}))
