/*
 * Sends the request behind a person's button and reports the answer upwards. The new state isn't
 * kept here: it goes to the parent through onStateChange, and comes back as a prop. Only the busy
 * flag is local.
 */
import { useBusy } from '@/lib/async/useBusy'
import { notifyFailure } from '@/lib/client/problems'
import { askToJoinCircle, circleLabel } from '@/lib/people/circle'
import type { CircleState, Person } from '@/lib/records'
import { Button } from '@/ui/buttons/Button'
import { hardShadow, themedStyles } from '@/ui/theme'
import { notify } from '@/ui/toast/toast'

interface Props {
  person: Person
  state: 'none' | 'incoming'
  onStateChange?: (personId: string, state: CircleState) => void
}

/** Asks a person into the viewer's circle. Who has asked the viewer before is accepted by that. */
export function AddToCircle({ person, state, onStateChange }: Props) {
  const styles = useStyles()
  const [asking, whileAsking] = useBusy()

  const ask = () =>
    whileAsking(async () => {
      try {
        const answer = await askToJoinCircle(person.id)
        // Goes out with the id of the person who was asked, so a late answer can't be booked to
        // another. It applies to 'declined' too, which comes as an answer and not as an error.
        onStateChange?.(person.id, answer)
        if (answer === 'declined') notify('Заявка не отправлена', 'Человек уже отклонил приглашение в круг.')
      } catch (error) {
        // The words follow the state at the time of the press: 'none' was sending a request,
        // 'incoming' was answering one.
        notifyFailure(state === 'none' ? 'Не удалось отправить заявку' : 'Не удалось ответить на заявку', error)
      }
    })

  return (
    <Button
      label={circleLabel(state)}
      accessibilityHint={person.name}
      loading={asking}
      hitSlop={8}
      onPress={ask}
      style={styles.button}
    />
  )
}

const useStyles = themedStyles(theme => ({
  button: { minWidth: 108, minHeight: 40, paddingVertical: 8, paddingHorizontal: 14, ...hardShadow(theme) },
}))
