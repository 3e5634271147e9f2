import { invitePeople } from '@/lib/activities/organising'
import { useBusy } from '@/lib/async/useBusy'
import { ApiError } from '@/lib/client/api'
import { CHECK_CONNECTION, refusalMessage } from '@/lib/client/problems'
import { whichPerson } from '@/lib/people/person'
import type { Person } from '@/lib/records'
import { PersonLine } from '@/ui/faces/PersonLine'
import { Icon } from '@/ui/icons/Icon'
import { Spinner } from '@/ui/states/Spinner'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles, useTheme } from '@/ui/theme'
import { notify } from '@/ui/toast/toast'

const REFUSALS: Partial<Record<number, string>> = {
  403: 'Приглашать могут организатор и его помощники.',
  422: 'Больше приглашений на эту встречу не добавить.',
}

const reasonOf = (error: unknown): string =>
  (error instanceof ApiError && REFUSALS[error.status]) || refusalMessage(error) || CHECK_CONNECTION

interface Props {
  activityId: string
  person: Person
  isInvited: boolean
  onInvited: (userId: string) => void
}

/** Somebody found by name, invited with one tap. They may be a stranger, so no chat message goes with it. */
export function FoundPerson({ activityId, person, isInvited, onInvited }: Props) {
  const styles = useStyles()
  const { ink } = useTheme()
  const [busy, whileBusy] = useBusy()

  const invite = () =>
    whileBusy(async () => {
      try {
        await invitePeople(activityId, [person.id])
        onInvited(person.id)
      } catch (error) {
        notify('Не удалось позвать', reasonOf(error))
      }
    })

  const state = isInvited ? <Text style={styles.invited}>Позван</Text> : <Icon name="plus" size={20} color={ink} />
  return (
    <PersonLine
      person={person}
      detail={whichPerson(person)}
      size={36}
      spoken={isInvited ? `${person.name}, позван` : person.name}
      mark={busy ? <Spinner tone="muted" /> : state}
      disabled={busy || isInvited}
      onPress={invite}
    />
  )
}

const useStyles = themedStyles(theme => ({ invited: TEXT.detail(theme) }))
