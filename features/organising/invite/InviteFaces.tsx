import { useState } from 'react'
import { View } from 'react-native'

import { inviteCandidates, inviteInChat } from '@/lib/activities/invitations'
import { useBusy } from '@/lib/async/useBusy'
import { useLoad } from '@/lib/async/useLoad'
import type { InviteCandidate } from '@/lib/records'
import { RowButton } from '@/ui/buttons/RowButton'
import { PersonLine } from '@/ui/faces/PersonLine'
import { Spinner } from '@/ui/states/Spinner'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import type { ActivityFacts } from '../useActivityShareSheet'

interface Props {
  facts: ActivityFacts
  limit?: number
  title: string
  caption?: string
  onInvited?: (userId: string) => void
}

/** People the host may still invite, each with one tap. Takes no room when there is nobody left. */
export function InviteFaces({ facts, ...list }: Props) {
  // Another activity starts with a list of its own.
  return <Candidates key={facts.id} facts={facts} {...list} />
}

function Candidates({ facts, limit = 3, title, caption, onInvited }: Props) {
  const styles = useStyles()
  const { state, data: candidates = [] } = useLoad(() => inviteCandidates(facts.id), [facts.id])
  const [invitedIds, setInvitedIds] = useState<string[]>([])

  const noteInvited = (userId: string) => {
    setInvitedIds(ids => [...ids, userId])
    onInvited?.(userId)
  }

  if (state === 'loading') return <Spinner tone="muted" style={styles.loading} />

  const shown = candidates.filter(({ id, invited }) => !invited && !invitedIds.includes(id)).slice(0, limit)
  if (shown.length === 0) return null

  return (
    <View>
      <View style={styles.head}>
        <Text role="heading" level={2} style={styles.title}>
          {title}
        </Text>
        {!!caption && <Text style={styles.muted}>{caption}</Text>}
      </View>
      {shown.map(person => (
        <CandidateLine key={person.id} facts={facts} person={person} onInvited={noteInvited} />
      ))}
    </View>
  )
}

interface CandidateLineProps extends Required<Pick<Props, 'facts' | 'onInvited'>> {
  person: InviteCandidate
}

function CandidateLine({ facts, person, onInvited }: CandidateLineProps) {
  const [busy, whileBusy] = useBusy()

  const invite = () =>
    whileBusy(async () => {
      if (await inviteInChat(facts, person)) onInvited(person.id)
    })

  return (
    <PersonLine
      person={person}
      detail={person.source === 'circle' ? 'ваш круг' : 'были вместе на встрече'}
      action={busy ? <Spinner tone="muted" /> : <RowButton label="Позвать" onPress={invite} />}
    />
  )
}

const useStyles = themedStyles(theme => ({
  loading: { marginVertical: 16 },
  head: { marginTop: 4, marginBottom: 2 },
  title: TEXT.title(theme),
  muted: TEXT.meta(theme),
}))
