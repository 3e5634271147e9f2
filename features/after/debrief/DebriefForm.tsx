import type { ReactNode } from 'react'
import { StyleSheet } from 'react-native'

import { useAuth } from '@/lib/account/session'
import { getSeries } from '@/lib/activities/after/recaps'
import { carriesMarks } from '@/lib/activities/attendance'
import { activityView } from '@/lib/activities/rules'
import { useLoad } from '@/lib/async/useLoad'
import type { Activity, ActivityMember, DebriefView } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { lowerLongDate } from '@/lib/text/format'
import { Screen } from '@/ui/screen/Screen'
import { StepBody } from '@/ui/steps/StepBody'

import { FinalScreen } from './final/FinalScreen'
import { FlowFoot } from './FlowFoot'
import { FlowHeader } from './FlowHeader'
import type { DebriefStep } from './stepRules'
import { AgainStep } from './steps/AgainStep'
import { InsightsStep } from './steps/InsightsStep'
import { PeopleStep } from './steps/PeopleStep'
import { PromisesStep } from './steps/PromisesStep'
import { WhoStep } from './steps/WhoStep'
import { useDebriefFlow } from './useDebriefFlow'
import { useFieldScroll } from './useFieldScroll'
import { useMarks } from './useMarks'
import { useMeetingPromises } from './useMeetingPromises'
import { useRatings } from './useRatings'

/** All but the debrief itself may come late, or never. */
interface Props {
  view: DebriefView
  /** Loads all again: whom the user marks as absent is neither rated nor invited in the next steps. */
  reload: () => Promise<unknown>
  roster: ActivityMember[]
  circleIds: ReadonlySet<string>
  meeting?: Activity
}

/** The steps of a loaded debrief, and the thanks after them. */
export function DebriefForm({ view, reload, roster, circleIds, meeting }: Props) {
  const { activity, people, askMustHave, canRepeat } = view
  const host = meeting?.host
  const viewerId = useAuth().user?.id
  // A service may show the marks to guests, too, who can't set them.
  const mayMark = carriesMarks(roster) && (!meeting || activityView(meeting, { userId: viewerId }).canInvite)
  const marks = useMarks(activity.id, roster, host?.id, reload)
  const { ratings, rate } = useRatings(view)
  const promises = useMeetingPromises(view)
  const flow = useDebriefFlow(view, mayMark, marks, promises)
  const series = useLoad(() => getSeries(activity.id), [activity.id], { once: true, enabled: canRepeat }).data
  const { form, scrollToField } = useFieldScroll()
  const { step, answers, answer } = flow
  const subtitle = dotted(activity.title, lowerLongDate(activity.startsAt))

  if (flow.state === 'done') {
    return (
      <FinalScreen
        view={view}
        repeatScore={answers.repeatScore}
        meeting={meeting}
        circleIds={circleIds}
        series={series}
      />
    )
  }
  const steps: Record<DebriefStep, ReactNode> = {
    who: (
      <WhoStep
        subtitle={subtitle}
        roster={roster}
        hostId={host?.id}
        circleIds={circleIds}
        present={marks.present}
        onToggle={marks.toggle}
      />
    ),
    again: <AgainStep flow={flow} hostName={host?.name} askMustHave={askMustHave} onFieldFocus={scrollToField} />,
    people: <PeopleStep subtitle={subtitle} people={people} ratings={ratings} onRate={rate} />,
    insights: <InsightsStep value={answers.insights} onChange={insights => answer({ insights })} />,
    promises: <PromisesStep people={people} promises={promises} onFieldFocus={scrollToField} />,
  }
  return (
    // Each step starts at its top, and with buttons of its own: a double tap must not also answer the next one.
    <Screen
      key={step}
      header={<FlowHeader flow={flow} subtitle={subtitle} />}
      footer={<FlowFoot flow={flow} activity={activity} present={marks.present.size} total={roster.length} />}
    >
      <StepBody ref={form} busy={flow.state === 'busy'} style={styles.body}>
        {steps[step]}
      </StepBody>
    </Screen>
  )
}

const styles = StyleSheet.create({ body: { gap: 14 } })
