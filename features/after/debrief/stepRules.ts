/** Which steps a debrief has, and what the button under each of them says. */
export type DebriefStep = 'who' | 'again' | 'people' | 'insights' | 'promises'

/** The header draws all further steps as one. */
export const SEGMENTS = 3

export const stepsOf = (hasMarks: boolean, hasMore: boolean): DebriefStep[] => [
  ...(hasMarks ? (['who'] as const) : []),
  'again',
  ...(hasMore ? (['people', 'insights', 'promises'] as const) : []),
]

const FORWARD_LABELS = {
  who: 'Дальше',
  again: 'Дальше',
  people: 'Далее: мысли',
  insights: 'Далее: обещания',
  promises: 'Готово',
} satisfies Record<DebriefStep, string>

export const forwardLabel = (step: DebriefStep, isOnlyStep: boolean): string =>
  isOnlyStep ? 'Отправить' : FORWARD_LABELS[step]
