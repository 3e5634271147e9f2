/** The host's screen at the start of a meeting: checks guests in by their codes or by a tap on their faces. */
import { useNavigation, useRouter } from 'expo-router'
import { useEffect } from 'react'

import { usePageTitle } from '@/lib/device/window/pageTitle'
import { useBackKey } from '@/lib/device/window/useBackKey'
import { formatClock } from '@/lib/text/format'
import { holdCameraForApp } from '@/ui/photos/picking/cameraArbiter'
import { Screen } from '@/ui/screen/Screen'
import { useStillOpen } from '@/ui/screen/useStillOpen'

import { checkinBackTarget, checkinHead, checkinOpensAt } from './checkin/checkinRules'
import { CheckinStrip } from './checkin/CheckinStrip'
import { DoorView } from './checkin/DoorView'
import { EarlyView } from './checkin/EarlyView'
import { useCheckin } from './checkin/useCheckin'

export function Checkin({ id }: { id: string }) {
  const router = useRouter()
  const navigation = useNavigation()
  const isStillOpen = useStillOpen()
  const checkin = useCheckin(id)
  // What holdCameraForApp returns becomes the effect's cleanup, so the hold ends when the screen
  // goes.
  useEffect(() => holdCameraForApp(), [])
  usePageTitle('Кто пришёл')

  /** Always to the meeting's page, wherever the host came from. */
  const leave = () => {
    // The screen beneath this one; there is none if check-in was opened by its address. Then the
    // page replaces check-in, so that going back does not lead here again.
    const below = navigation.getState()?.routes.at(-2)
    if (checkinBackTarget(below, id) === 'back') router.back()
    else router.replace(`/activity/${encodeURIComponent(id)}`)
  }
  // The device's back key takes the same way as the strip's button.
  useBackKey(leave)

  const done = async () => {
    // A failed save keeps the host here. The second question comes after the wait, since they may
    // have left meanwhile, and leaving again would close another screen.
    if ((await checkin.save()) && isStillOpen()) leave()
  }

  const { activity, now } = checkin
  // Empty until the activity is loaded; DoorView is shown then too, under a strip with the present
  // time.
  const opensAt = activity && checkinOpensAt(activity.startsAt, now)
  const { strip, kicker } = activity
    ? checkinHead(activity.startsAt, activity.endsAt, new Date(now))
    : { strip: `СЕЙЧАС · ${formatClock(now)}`, kicker: 'Кто пришёл' }

  return (
    <Screen header={<CheckinStrip time={strip} activity={activity} onBack={leave} />}>
      {opensAt ? (
        <EarlyView opensAt={opensAt} startsAt={activity.startsAt} onBack={leave} />
      ) : (
        <DoorView checkin={checkin} kicker={kicker} onDone={done} />
      )}
    </Screen>
  )
}
