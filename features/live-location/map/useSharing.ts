/** The user's own sharing, as the live map shows and switches it. */
import { router } from 'expo-router'

import type { MeetingPhase } from '@/lib/activities/phases'
import { useStorePart } from '@/lib/async/store'
import { useBusy } from '@/lib/async/useBusy'
import { useLoad } from '@/lib/async/useLoad'
import { didNothing } from '@/lib/client/api'
import { notifyFailure } from '@/lib/client/problems'
import { extendSharing } from '@/lib/location/api'
import type { IsoTime } from '@/lib/records'
import { formatWhen, toMs } from '@/lib/text/format'
import { notify } from '@/ui/toast/toast'

import { LIVE_POLL_MS } from '../positions'
import { getActiveActivity, rememberClosesAt } from '../recording/sharedActivity'
import { sessionSignal } from '../recording/tables'
import { uploads } from '../recording/upload'
import { withdraw } from '../recording/visibility'
import { shouldAskBatteryExemption } from '../sharing/batteryOffer'
import { sharingSheetFor } from '../sharing/sheets'
import { beginSharing, type SharingWish } from '../sharing/switching'
import { useSharingSheet } from '../sharing/useSharingSheet'
import { isTracking, reconcileTracking, stopTracking, stopWhereEnded } from '../tracking'
import { EXTENSION_MS } from './rules'
import type { LiveMapData } from './useLiveMap'

interface Status {
  isOn: boolean
  /** False after a start without a network, until the service has heard of it. */
  isAnnounced: boolean
  closesAt: IsoTime | null
}

const OFF: Status = { isOn: false, isAnnounced: false, closesAt: null }

/** As it is stored. In a browser the page that has recorded it may be gone: this one takes it up. */
async function readStatus(id: string): Promise<Status> {
  const active = await getActiveActivity()
  if (active?.id !== id) return OFF
  return { isOn: true, isAnnounced: active.announcedAt !== null, closesAt: active.closesAt }
}

async function refreshStatus(id: string, title: string | undefined, isRefused: boolean): Promise<Status> {
  if (isRefused) await stopWhereEnded()
  // The sharing that runs may be another meeting's, which must not get this one's name.
  const active = await getActiveActivity().catch(() => null)
  await reconcileTracking(active?.id === id ? title : undefined)
  return (await isTracking(id)) ? readStatus(id) : OFF
}

export type Sharing = ReturnType<typeof useSharing>

type Positions = Pick<LiveMapData, 'isPolling' | 'isRefused' | 'mine' | 'forgetMine'>

export function useSharing(
  wish: SharingWish,
  phase: MeetingPhase | undefined,
  { isPolling, isRefused, mine, forgetMine }: Positions,
) {
  const { id, title } = wish
  const taken = useStorePart(uploads, uploaded => uploaded.taken)
  // Read again and again: sharing also ends by itself.
  const status = useLoad(() => refreshStatus(id, title, isRefused), [id], {
    enabled: isPolling,
    everyMs: LIVE_POLL_MS,
    // A refused poll may mean an end. After a start without a network the others see the user from the first upload on.
    follows: !isRefused && taken,
    stored: () => readStatus(id),
    onLoaded: ({ isOn: goesOn }) => {
      if (isRefused && isOn && !goesOn) notify('Показ закончился', 'Участники больше не видят вас на карте.')
    },
  })
  const { isOn }: Status = status.data ?? OFF
  const { open: openSheet, sheet } = useSharingSheet()
  const [isSwitching, whileSwitching] = useBusy()

  const switchOn = async () => {
    // On the eve people are still at home: first they read that the others will see it.
    if (phase === 'eve') return router.push({ pathname: '/activity/[id]/location-consent', params: { id, title } })
    const result = await beginSharing({ ...wish, evenOffline: true }).catch(error =>
      notifyFailure('Не удалось включить', error),
    )
    if (!result) return
    const problem = sharingSheetFor(result)
    if (problem) return openSheet(problem)
    await status.reload()
    if (await shouldAskBatteryExemption()) openSheet('battery')
  }

  const switchOff = async () => {
    const session = sessionSignal()
    // Nothing is recorded any more, also when this fails. Seen by another device, the user may show themselves to
    // another meeting with this one.
    const isRecorded = isOn || (await getActiveActivity().catch(() => null))?.id === id
    const stopping = isRecorded && stopTracking().catch(() => {})
    status.set(OFF)
    await stopping
    await withdraw(id, session).then(forgetMine, () =>
      notify(
        'Показ выключен на телефоне',
        'Сервер не ответил: участники могут ещё какое-то время видеть вас среди делящихся.',
      ),
    )
  }

  const switchTo = (isOn: boolean) => whileSwitching(isOn ? switchOn : switchOff)

  const showEnd = async (closesAt: IsoTime) => {
    await rememberClosesAt(closesAt).catch(() => {})
    status.update(known => (known.isOn ? { ...known, closesAt } : known))
  }

  const extend = async () => {
    const formerEnd = toMs(status.data?.closesAt ?? Date.now())
    try {
      const closesAt = await extendSharing(id)
      await showEnd(closesAt)
      notify('Показ продлён', `Выключится ${formatWhen(closesAt).toLowerCase()}.`)
    } catch (error) {
      if (didNothing(error)) return notifyFailure('Не удалось продлить', error)
      // Each call adds to the end, and none tells it. With the latest one possible no further call is offered.
      const latestEnd = new Date(formerEnd + EXTENSION_MS).toISOString()
      await showEnd(latestEnd)
      notify('Возможно, показ уже продлён', `Выключится самое позднее ${formatWhen(latestEnd).toLowerCase()}.`)
    }
  }

  return {
    ...(status.data ?? OFF),
    /** The service shows the user by what another device has sent, or this one before the app was installed anew. */
    isSeenElsewhere: !!status.data && !isOn && !isSwitching && !!mine,
    /** Until the meeting has loaded nobody knows whether it is near. */
    canSwitch: !isSwitching && (isOn || !!phase),
    switchTo,
    extend,
    sheet,
  }
}
