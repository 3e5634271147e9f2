import { useRouter } from 'expo-router'

import { repeatHref } from '@/lib/activities/after/recaps'
import { joinActivity, offerDebrief } from '@/lib/activities/joining'
import { openActivity } from '@/lib/activities/openActivity'
import { useBusy } from '@/lib/async/useBusy'
import { notifyRefusal } from '@/lib/client/problems'
import { Button } from '@/ui/buttons/Button'
import { BottomBar } from '@/ui/screen/BottomBar'
import { useStillOpen } from '@/ui/screen/useStillOpen'

import { useRepeatProposal } from './repeating'

interface Props {
  activityId: string
  canInvite: boolean
  /** The next meeting of the series, while a guest has not declined it. */
  nextId?: string
  onDecline: () => void
}

/** The one step towards meeting again that is open to the viewer. */
export function RepeatBar({ activityId, canInvite, nextId, onDecline }: Props) {
  const router = useRouter()
  const proposal = useRepeatProposal(activityId)
  if (canInvite) {
    return (
      <BottomBar>
        <Button label="Собрать этих же снова" onPress={() => router.navigate(repeatHref(activityId))} />
      </BottomBar>
    )
  }
  if (nextId) return <NextMeetingBar nextId={nextId} onDecline={onDecline} />
  return (
    <BottomBar>
      <Button
        label={proposal.state === 'sent' ? 'Предложили ✓' : 'Повторим?'}
        loading={proposal.state === 'sending'}
        disabled={proposal.state === 'sent'}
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
        if (isStillOpen()) openActivity({ id: nextId })
      } catch (error) {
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
