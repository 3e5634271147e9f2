import { useBusy } from '@/lib/async/useBusy'
import { notifyFailure } from '@/lib/client/problems'
import { askToJoinCircle, circleLabel } from '@/lib/people/circle'
import type { CircleState } from '@/lib/records'
import { Button } from '@/ui/buttons/Button'
import { hardShadow, themedStyles } from '@/ui/theme'
import { notify } from '@/ui/toast/toast'

interface Props {
  personId: string
  onStateChange?: (personId: string, state: CircleState) => void
}

/** Asks a person into the viewer's circle. */
export function AddToCircle({ personId, onStateChange }: Props) {
  const styles = useStyles()
  const [asking, whileAsking] = useBusy()

  const ask = () =>
    whileAsking(async () => {
      try {
        const state = await askToJoinCircle(personId)
        onStateChange?.(personId, state)
        if (state === 'declined') notify('Заявка не отправлена', 'Человек уже отклонил приглашение в круг.')
      } catch (error) {
        notifyFailure('Не удалось отправить заявку', error)
      }
    })

  return <Button label={circleLabel('none')} loading={asking} hitSlop={8} onPress={ask} style={styles.button} />
}

const useStyles = themedStyles(theme => ({
  button: { minWidth: 108, minHeight: 40, paddingVertical: 8, paddingHorizontal: 14, ...hardShadow(theme) },
}))
