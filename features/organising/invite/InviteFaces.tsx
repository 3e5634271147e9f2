import { useState } from 'react'
import { View } from 'react-native'

import type { Invited } from '@/lib/activities/invitations'
import { useBusy } from '@/lib/async/useBusy'
import { useShieldAfterMove } from '@/lib/device/taps/useShieldAfterMove'
import type { InviteCandidate } from '@/lib/records'
import { firstNameOf } from '@/lib/text/format'
import { RowButton } from '@/ui/buttons/RowButton'
import { PersonLine } from '@/ui/faces/PersonLine'
import { FailedRow } from '@/ui/states/FailedRow'
import { Spinner } from '@/ui/states/Spinner'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { useCandidates } from './useCandidates'

interface Props {
  activity: Invited
  limit?: number
  title: string
  /** Gives way to the names of those who have been invited here. */
  caption?: string
  onInvited?: (userId: string) => void
}

/** People the host may still invite, each with one tap. Takes no room when there was nobody. */
export function InviteFaces({ activity, limit = 3, title, caption, onInvited }: Props) {
  const styles = useStyles()
  const [invitedHere, setInvitedHere] = useState<string[]>([])
  const { isLoading, hasFailed, retry, candidates, invite } = useCandidates(activity, ({ id, name }) => {
    setInvitedHere(before => [...before, firstNameOf(name)])
    onInvited?.(id)
  })
  const shown = candidates.filter(({ invited }) => !invited).slice(0, limit)
  const shield = useShieldAfterMove(String(shown.map(({ id }) => id)))
  if (isLoading) return <Spinner tone="muted" style={styles.loading} />
  if (shown.length === 0 && invitedHere.length === 0 && !hasFailed) return null

  const note = invitedHere.length > 0 ? `Позвали: ${invitedHere.join(', ')}` : caption

  return (
    <View>
      <View style={styles.head}>
        <Text role="heading" level={2} style={styles.title}>
          {title}
        </Text>
        {!!note && (
          <Text aria-live="polite" style={styles.muted}>
            {note}
          </Text>
        )}
      </View>
      {hasFailed && <FailedRow onRetry={retry} />}
      <View style={shield}>
        {shown.map(person => (
          <CandidateLine key={person.id} person={person} onInvite={() => invite(person)} />
        ))}
      </View>
    </View>
  )
}

function CandidateLine({ person, onInvite }: { person: InviteCandidate; onInvite: () => Promise<void> }) {
  const [busy, whileBusy] = useBusy()
  return (
    <PersonLine
      person={person}
      detail={person.source === 'circle' ? 'ваш круг' : 'были вместе на встрече'}
      action={
        busy ? (
          <Spinner tone="muted" />
        ) : (
          <RowButton label="Позвать" spoken={`Позвать: ${person.name}`} onPress={() => whileBusy(onInvite)} />
        )
      }
    />
  )
}

const useStyles = themedStyles(theme => ({
  loading: { marginVertical: 16 },
  head: { marginTop: 4, marginBottom: 2 },
  title: TEXT.title(theme),
  muted: TEXT.meta(theme),
}))
