/** The way from a first visit to hosting with confidence. The service counts meetings; the steps are made here. */
import type { OrganizerProgress } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { counted, upperFirst } from '@/lib/text/format'

export const LADDER_TITLES = { guest: 'Гость', helper: 'Помощник', organizer: 'Организатор', master: 'Мастер' } as const

/** From this level on the organizer's step is done and the master's opens. */
export const ORGANIZER_LEVEL = 3

export interface LadderStep {
  key: keyof typeof LADDER_TITLES
  title: string
  /** In lower case. */
  goal: string
  /** The master's step counts nothing. */
  have?: number
  need?: number
  state: 'done' | 'current' | 'locked'
}

const isMaster = (progress?: OrganizerProgress | null): boolean => (progress?.level ?? 0) >= ORGANIZER_LEVEL

export function ladderSteps(progress?: OrganizerProgress | null): LadderStep[] {
  const hosted = progress?.hostedCompleted ?? 0
  const helped = hosted + (progress?.helpedAsOrganizer ?? 0)
  const attended = helped + (progress?.attendedAsGuest ?? 0)
  const need = progress?.nextLevel?.threshold ?? Math.max(hosted, 1)
  const once = (count: number) => ({ have: Math.min(count, 1), need: 1, isDone: count > 0 })
  const hostingGoal =
    hosted === 0 ? 'проведите свою первую встречу' : `провести ${counted(need, 'встречу', 'встречи', 'встреч')}`

  const steps = [
    { key: 'guest', goal: 'сходите на одну встречу', ...once(attended) },
    { key: 'helper', goal: 'отметьте гостей на одной встрече', ...once(helped) },
    { key: 'organizer', goal: hostingGoal, have: hosted, need, isDone: isMaster(progress) },
    { key: 'master', goal: 'откроется после ступени «Организатор»', isDone: false },
  ] as const
  const current = steps.findIndex(({ isDone }) => !isDone)
  return steps.map(({ isDone, ...step }, index) => ({
    ...step,
    title: LADDER_TITLES[step.key],
    state: isDone ? 'done' : index === current ? 'current' : 'locked',
  }))
}

/** The steps as they are drawn: the level alone opens the last one, even while an earlier one is current too. */
export const ladderWithMaster = (progress?: OrganizerProgress | null): LadderStep[] =>
  ladderSteps(progress).map(step =>
    step.key === 'master' && isMaster(progress)
      ? { ...step, goal: 'вы ведёте встречи уверенно', state: 'current' }
      : step,
  )

/** сходите на одну встречу · 0 из 1 */
export const countedGoal = ({ goal, have, need }: LadderStep): string =>
  dotted(goal, need !== undefined && `${have} из ${need}`)

/** Where the user stands, in one line. `nextLabel` is the day of the next meeting that they host. */
export function ladderLine(steps: LadderStep[], nextLabel?: string | null): string {
  const step = steps.find(({ state }) => state === 'current')
  if (!step || step.key === 'master') return 'Вы на высшей ступени'
  if (step.key !== 'organizer' || !step.have) return upperFirst(countedGoal(step))
  const day = nextLabel?.toLowerCase()
  return dotted(`${step.have} из ${step.need} встреч`, day ? `следующая встреча — ${day}` : 'до следующей ступени')
}
