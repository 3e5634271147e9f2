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

interface Props {
  activityId: string
  limit?: number
  title: string
  caption?: string
  onInvited?: (userId: string) => void
}

/** People the host may still invite, each with one tap. Takes no room when there is nobody left. */
export function InviteFaces(props: Props) {
  // Another activity starts with a list of its own.
  return <Candidates key={props.activityId} {...props} />
}

function Candidates({ activityId, limit = 3, title, caption, onInvited }: Props) {
  const styles = useStyles()
  const { state, data: candidates = [] } = useLoad(() => inviteCandidates(activityId), [activityId])
  /** By id, whether the invitation made here has gone out with its message. The service tells only of the former. */
  const [isThrough, setIsThrough] = useState<Partial<Record<string, boolean>>>({})

  const note = (userId: string, isInvited: boolean) => {
    setIsThrough(before => ({ ...before, [userId]: isInvited }))
    if (isInvited) onInvited?.(userId)
  }

  if (state === 'loading') return <Spinner tone="muted" style={styles.loading} />

  const shown = candidates.filter(({ id, invited }) => !(isThrough[id] ?? invited)).slice(0, limit)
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
        <CandidateLine key={person.id} activityId={activityId} person={person} note={note} />
      ))}
    </View>
  )
}

interface CandidateLineProps extends Pick<Props, 'activityId'> {
  person: InviteCandidate
  note: (userId: string, isInvited: boolean) => void
}

function CandidateLine({ activityId, person, note }: CandidateLineProps) {
  const [busy, whileBusy] = useBusy()

  const invite = () =>
    whileBusy(async () => {
      note(person.id, false)
      note(person.id, await inviteInChat(activityId, person))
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
