import { getDebrief } from '@/lib/activities/after/debriefs'
import { getActivity, loadCircleIds } from '@/lib/activities/api'
import { loadRoster } from '@/lib/activities/roster'
import { useLoad } from '@/lib/async/useLoad'
import { BackBar } from '@/ui/screen/BackBar'
import { Screen } from '@/ui/screen/Screen'
import { BigState } from '@/ui/states/BigState'
import { Spinner } from '@/ui/states/Spinner'

import { DebriefForm } from './debrief/DebriefForm'

/** Looking back on a meeting: who was there, how it went, what was promised. */
export function DebriefScreen({ id }: { id: string }) {
  const debrief = useLoad(() => getDebrief(id), [id], { once: true })
  const { data: roster = [] } = useLoad(() => loadRoster(id), [id], { once: true })
  const { data: circleIds } = useLoad(loadCircleIds, [id], { once: true })
  const { data: meeting } = useLoad(() => getActivity(id), [id], { once: true })

  if (debrief.state === 'ready') {
    return (
      <DebriefForm
        view={debrief.data}
        reloadView={debrief.reload}
        roster={roster}
        circleIds={new Set(circleIds)}
        meeting={meeting}
      />
    )
  }
  return (
    <Screen header={<BackBar title="Разбор" />}>
      {debrief.state === 'loading' ? (
        <Spinner fill />
      ) : (
        <BigState title="Разбор недоступен" body="Встречу удалили, либо вас на ней не было." />
      )}
    </Screen>
  )
}
