import { getDebrief } from '@/lib/activities/after/debriefs'
import { getActivity, loadCircleIds } from '@/lib/activities/api'
import { loadRoster, withHost } from '@/lib/activities/roster'
import { useLoad } from '@/lib/async/useLoad'
import { ApiError } from '@/lib/client/api'
import { CHECK_CONNECTION } from '@/lib/client/problems'
import { BackBar } from '@/ui/screen/BackBar'
import { Screen } from '@/ui/screen/Screen'
import { BigState } from '@/ui/states/BigState'
import { Spinner } from '@/ui/states/Spinner'

import { DebriefForm } from './debrief/DebriefForm'

/** There is nothing to look back on, and trying again won't help. */
const isUnavailable = (error: unknown): boolean => error instanceof ApiError && [403, 404, 409].includes(error.status)

/** Looking back on a meeting: who was there, how it went, what was promised. */
export function DebriefScreen({ id }: { id: string }) {
  const debrief = useLoad(() => getDebrief(id), [id], { once: true })
  const roster = useLoad(() => loadRoster(id), [id], { once: true })
  const circleIds = useLoad(loadCircleIds, [id], { once: true })
  const meeting = useLoad(() => getActivity(id), [id], { once: true })
  const loads = [debrief, roster, circleIds, meeting]
  // A host whom the members lack may come late: at the end they move no face from under a finger.
  const people = withHost([...(roster.data ?? [])].reverse(), meeting.data?.host).reverse()

  if (debrief.state === 'ready') {
    return (
      <DebriefForm
        view={debrief.data}
        reload={() => Promise.all(loads.map(load => load.reload()))}
        roster={people}
        circleIds={new Set(circleIds.data)}
        meeting={meeting.data}
      />
    )
  }
  return (
    <Screen header={<BackBar title="Разбор" />}>
      {debrief.state === 'loading' ? (
        <Spinner fill />
      ) : isUnavailable(debrief.error) ? (
        <BigState title="Разбор недоступен" body="Встречу удалили, либо вас на ней не было." />
      ) : (
        <BigState
          title="Разбор не загрузился"
          body={CHECK_CONNECTION}
          action="Повторить"
          onAction={() => Promise.all(loads.map(load => load.retry()))}
        />
      )}
    </Screen>
  )
}
