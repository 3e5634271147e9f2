/*
 * Picks one bottom bar by the viewer's position. Whoever may invite goes to the repeat form; a
 * guest with a next meeting on offer answers yes or no; any other guest can propose a repeat.
 * Declining only calls onDecline, and the parent then drops nextId, which brings up the proposal
 * in the same place.
 */
import { useRouter } from 'expo-router'

import { repeatHref } from '@/lib/activities/after/recaps'
import { joinActivity, offerDebrief } from '@/lib/activities/joining'
import { openActivity } from '@/lib/activities/openActivity'
import { useBusy } from '@/lib/async/useBusy'
import { notifyRefusal } from '@/lib/client/problems'
import { Button } from '@/ui/buttons/Button'
import { Icon } from '@/ui/icons/Icon'
import { BottomBar } from '@/ui/screen/BottomBar'
import { useStillOpen } from '@/ui/screen/useStillOpen'
import { useTheme } from '@/ui/theme'

import { useRepeatProposal } from './repeating'

interface Props {
  activityId: string
  hasGuests: boolean
  canInvite: boolean
  /** The next meeting of the series, while a guest has not declined it. */
  nextId?: string
  onDecline: () => void
}

/** The one step towards meeting again that is open to the viewer. */
export function RepeatBar({ activityId, hasGuests, canInvite, nextId, onDecline }: Props) {
  const router = useRouter()
  const { btnInk } = useTheme()
  // Called ahead of the early returns because hooks must run in the same order on each render,
  // even where the proposal is not shown.
  const proposal = useRepeatProposal(activityId)
  const isSent = proposal.state === 'sent'
  if (canInvite) {
    return (
      <BottomBar>
        <Button
          label={hasGuests ? 'Собрать этих же снова' : 'Повторить'}
          onPress={() => router.navigate(repeatHref(activityId))}
        />
      </BottomBar>
    )
  }
  if (nextId) return <NextMeetingBar nextId={nextId} onDecline={onDecline} />
  return (
    <BottomBar>
      <Button
        label={isSent ? 'Предложили' : 'Повторим?'}
        right={isSent && <Icon name="check" size={18} strokeWidth={3} color={btnInk} />}
        loading={proposal.state === 'sending'}
        disabled={isSent}
        onPress={proposal.proposeRepeat}
      />
    </BottomBar>
  )
}

function NextMeetingBar({ nextId, onDecline }: { nextId: string; onDecline: () => void }) {
  const router = useRouter()
  const isStillOpen = useStillOpen()
  const [busy, whileBusy] = useBusy()

  const joinNext = () =>
    whileBusy(async () => {
      try {
        await joinActivity(nextId, { quiet: true })
        // The join may finish after the viewer has left this screen; the seat is taken all the
        // same, but they are not pulled over to the new meeting.
        if (isStillOpen()) openActivity({ id: nextId })
      } catch (error) {
        // offerDebrief gets the error first and may push a route of its own; the general notice
        // appears only when it returns a falsy value.
        if (!offerDebrief(error, route => router.push(route))) notifyRefusal('Не получилось записаться', error)
      }
    })

  return (
    <BottomBar style={{ flexDirection: 'row' }}>
      <Button variant="secondary" label="Не смогу" disabled={busy} onPress={onDecline} />
      <Button label="Пойду" loading={busy} onPress={joinNext} style={{ flex: 1 }} />
    </BottomBar>
  )
}
