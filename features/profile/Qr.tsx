/** The user's personal code, for the host to scan at the door. Given a meeting, it also tells when that has worked. */
import { getQrToken } from '@/lib/account/api'
import { useAuth } from '@/lib/account/session'
import { getActivity } from '@/lib/activities/api'
import { loadRoster } from '@/lib/activities/roster'
import { useWhileFocused } from '@/lib/async/focus'
import { useAppActive } from '@/lib/async/useAppActive'
import { useLoad } from '@/lib/async/useLoad'
import { brightenScreen } from '@/lib/device/window/brightness'
import { MINUTE_MS } from '@/lib/durations'
import { BackBar } from '@/ui/screen/BackBar'
import { BottomNoteBar } from '@/ui/screen/BottomNoteBar'
import { Screen } from '@/ui/screen/Screen'
import { BigState } from '@/ui/states/BigState'
import { Spinner } from '@/ui/states/Spinner'

import { ArrivedView } from './qr/ArrivedView'
import { CodeView } from './qr/CodeView'

/**
 * Sets how long a guest may look at the code after being checked in: up to four seconds, plus the
 * time of the request.
 */
const ROSTER_POLL_MS = 4000
/** Nobody knows how long a code is valid. */
const CODE_POLL_MS = 3 * MINUTE_MS

export function Qr({ activityId = '' }: { activityId?: string }) {
  const { user } = useAuth()
  // Without a meeting both of its loads are off and the roster is not polled. The code is loaded
  // either way.
  const enabled = activityId !== ''
  const token = useLoad(getQrToken, [], { onFocus: true, everyMs: CODE_POLL_MS })
  const { data: meeting } = useLoad(() => getActivity(activityId), [activityId], { enabled })
  const { data: roster = [] } = useLoad(() => loadRoster(activityId), [activityId], {
    enabled,
    everyMs: enabled ? ROSTER_POLL_MS : undefined,
  })
  // On iOS the brightness would outlast a switch to another app.
  useWhileFocused(brightenScreen, useAppActive())

  // The empty default for the roster lets this run before the first answer. Until the guest's own
  // entry is found, me is undefined and the code stays on screen.
  const me = roster.find(({ id }) => id === user?.id)
  // Both parts are needed: ArrivedView takes the meeting, so a guest already checked in keeps
  // seeing the code until the meeting has loaded. The return comes after every hook, as React
  // requires.
  if (meeting && me?.checkedIn) return <ArrivedView meeting={meeting} roster={roster} userId={me.id} />

  // Only the token's state picks what is drawn. A meeting that failed to load leaves CodeView
  // without it but does not hide the code. The note goes when the token fails, as there is then no
  // code to show.
  return (
    <Screen
      header={<BackBar title="Ваш код" />}
      footer={token.state !== 'failed' && <BottomNoteBar note="Покажите этот код организатору на входе" />}
    >
      {token.state === 'loading' && <Spinner fill />}
      {token.state === 'ready' && <CodeView token={token.data} meeting={meeting} />}
      {token.state === 'failed' && (
        <BigState
          title="Не удалось получить код"
          body="Назовите своё имя организатору — он отметит вас по лицу."
          action="Повторить"
          onAction={token.retry}
        />
      )}
    </Screen>
  )
}
