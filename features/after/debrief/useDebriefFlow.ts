import { useState } from 'react'

import { answerMustHave, completeDebrief, getDebrief, saveDebrief } from '@/lib/activities/after/debriefs'
import { singleFlight } from '@/lib/async/singleFlight'
import { CHECK_CONNECTION, notifyFailure } from '@/lib/client/problems'
import { saveChanges } from '@/lib/client/trackChanges'
import { askUser } from '@/lib/device/dialogs/askUser'
import type { DebriefView, DebriefWrite } from '@/lib/records'
import { useFormBack } from '@/ui/screen/useFormBack'

import { type Answers, answersFrom, answersToSave } from './answers'
import { type DebriefStep, stepsOf } from './stepRules'
import type { useMarks } from './useMarks'
import type { MeetingPromises } from './useMeetingPromises'

/**
 * Saves the newest answers once the save before has ended, as one that lingers must not land on top of a later one. Only what
 * was changed here since then goes out: the debrief may have been finished on another device.
 */
function createSaver(activityId: string, debrief: DebriefWrite): (answers: Answers) => Promise<void> {
  const changesSince = (saved: DebriefWrite) =>
    saveChanges(saved, {
      bodyOf: record => answersToSave(answersFrom(record)),
      read: async () => (await getDebrief(activityId)).debrief,
      write: body => saveDebrief(activityId, body),
      together: [['highlight', 'highlightPublic']],
    })
  let save = changesSince(debrief)
  let newest: Answers
  let stored: Answers | undefined

  const saveNewest = singleFlight(async () => {
    while (stored !== newest) {
      const answers = newest
      const body = answersToSave(answers)
      await save(body)
      save = changesSince(body)
      stored = answers
    }
  })
  return answers => {
    newest = answers
    return saveNewest()
  }
}

/** The answers, and the way through the steps: they are saved at every move and once more at the end. */
export function useDebriefFlow(
  { activity, debrief }: DebriefView,
  hasMarks: boolean,
  { hasUnsaved, saveMarks }: ReturnType<typeof useMarks>,
  promises: MeetingPromises,
) {
  const [answers, setAnswers] = useState(() => answersFrom(debrief))
  const [saved, setSaved] = useState(answers)
  // Until the user moves, the first step is current: a late roster may still put one in front.
  const [chosen, setChosen] = useState<DebriefStep>()
  const [hasMore, setHasMore] = useState(false)
  const [state, setState] = useState<'open' | 'busy' | 'done'>('open')
  const [save] = useState(() => createSaver(activity.id, debrief))

  const steps = stepsOf(hasMarks, hasMore)
  const step = chosen ?? (hasMarks ? 'who' : 'again')
  const index = steps.indexOf(step)

  const answer = (change: Partial<Answers>) => setAnswers(held => ({ ...held, ...change }))

  // The word on the app goes only at the end.
  const saveAnswers = () => save(answers).then(() => setSaved({ ...answers, mustHave: null }))

  const moveTo = (next: DebriefStep) => {
    saveAnswers().catch(() => {})
    setChosen(next)
  }

  const finish = async () => {
    setState('busy')
    try {
      await saveAnswers()
      await completeDebrief(activity.id)
    } catch (error) {
      notifyFailure('Не удалось закрыть разбор', error, CHECK_CONNECTION)
      return setState('open')
    }
    if (answers.mustHave) answerMustHave(answers.mustHave, activity.id).catch(() => {})
    setState('done')
  }

  const isPromiseTyped = promises.draft.text.trim() !== ''

  /** Only «+» writes a promise down, as the other side reads it. */
  const mayFinish = () =>
    !isPromiseTyped ||
    askUser({ title: 'Обещание не записано', confirm: 'Закончить без него', cancel: 'Остаться', danger: true })

  const forward = async () => {
    const next = steps[index + 1]
    if (!next) return (await mayFinish()) && finish()
    if (step === 'who') {
      setState('busy')
      await saveMarks()
      setState('open')
    }
    moveTo(next)
  }

  const previous = state === 'done' ? undefined : steps[index - 1]
  const { back } = useFormBack({
    // The first page is not saved on the way out: half a phrase could be public.
    typed: hasUnsaved || isPromiseTyped || JSON.stringify(answers) !== JSON.stringify(saved),
    isSent: state !== 'open',
    stepBack: previous && (() => moveTo(previous)),
  })

  const openMore = () => {
    setHasMore(true)
    moveTo('people')
  }

  const skip = () => (step === 'again' || step === 'promises' ? finish() : forward())
  const isWaiting = state === 'busy' || (step === 'promises' && promises.adding)

  return { answers, answer, step, index, state, isWaiting, hasMarks, hasMore, forward, back, skip, openMore }
}

export type DebriefFlow = ReturnType<typeof useDebriefFlow>
