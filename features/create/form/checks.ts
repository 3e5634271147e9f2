/** What keeps the host from leaving a step, and from publishing. */
import { defaultTitle, placeRule } from '@/lib/activities/create/defaults'
import { nounsOf } from '@/lib/activities/rules'
import { toMs } from '@/lib/text/format'

import { missingEnds } from '../trip/drafts'
import type { ActivityForm } from './activityForm'
import type { StepTitle } from './steps'
import { startOf, tripDays } from './when'

/**
 * Both ends of a trip count as days, so 90 is the last length that passes: 1 March to 29 May is
 * exactly 90 days, and a return on 30 May is refused.
 */
const LONGEST_TRIP_DAYS = 90

export interface StepProblem {
  step: StepTitle
  message: string
  /** The step says it under its field; else the footer does. */
  inline: boolean
}

/** The phrase names an untitled activity after its kind. */
export const titleOf = ({ title, type }: Pick<ActivityForm, 'title' | 'type'>, phrase: boolean): string =>
  title.trim() || (phrase ? defaultTitle(type) : '')

/**
 * An activity counts as edited as soon as the form holds a stored one, even if nothing has been
 * changed yet.
 */
export const placeRuleOf = ({ place, stored, wasTbd }: ActivityForm, phrase: boolean) =>
  placeRule({ place, phrase, editing: stored !== null, wasTbd })

/**
 * Both picks are checked before startOf, which proposes a start of its own where one is lacking;
 * without the check an untouched form would count as ahead. A start at exactly `now` still passes.
 */
export const startsAhead = (form: ActivityForm, now = Date.now()): boolean =>
  !!form.day && !!form.time && startOf(form).getTime() >= now

/**
 * The first problem wins. publishError asks missingFieldsError beforehand, so there a lacking day
 * or time is reported together with the other empty fields, not by the first check here.
 */
function timeError(form: ActivityForm, now: number): StepProblem | null {
  const problem = (message: string, inline: boolean): StepProblem => ({ step: 'Время', message, inline })
  if (!form.day || !form.time) return problem('Выберите дату и время.', true)
  // A stored activity whose start is unchanged skips the check against the past, so one that has
  // already begun can still have its other fields edited. A new activity has no stored start and
  // is always checked.
  const isMoved = !form.stored || startOf(form).getTime() !== toMs(form.stored.startsAt)
  if (isMoved && !startsAhead(form, now)) {
    const { accusative } = nounsOf(form.type)
    const refusal = form.stored ? `Нельзя перенести ${accusative} в прошлое` : `Нельзя создать ${accusative} в прошлом`
    return problem(`${refusal} — выберите дату и время в будущем.`, false)
  }
  if (form.type !== 'trip') return null
  const days = tripDays(form)
  if (days === null) return problem('Выберите дату возвращения.', true)
  return days > LONGEST_TRIP_DAYS ? problem(`Поездка не может длиться больше ${LONGEST_TRIP_DAYS} дней.`, false) : null
}

/**
 * A step without a rule here gives null and lets the host go on. Half-typed legs are left to
 * publishError.
 */
export function stepError(form: ActivityForm, step: StepTitle, now = Date.now()): StepProblem | null {
  if (step === 'Основное' && !form.title.trim()) {
    return { step, message: `Введите название ${nounsOf(form.type).genitive}.`, inline: true }
  }
  if (step === 'Место' && !placeRuleOf(form, false).valid) return { step, message: 'Укажите место.', inline: true }
  return step === 'Время' ? timeError(form, now) : null
}

function missingFieldsError(form: ActivityForm, phrase: boolean): StepProblem | null {
  const { day, time } = form
  const title = titleOf(form, phrase)
  // Each entry is either false or the name of a lacking field, and the order here is the order in
  // the message.
  const missing = [!title && 'название', !placeRuleOf(form, phrase).valid && 'место', !day && 'дату', !time && 'время']
  const items = missing.filter(item => item !== false)
  // The last name is taken off to stand after «и»: with title and time lacking, «название» stays
  // in the list and «время» follows it. An empty list gives undefined, which means that nothing is
  // lacking.
  const last = items.pop()
  if (!last) return null
  return {
    step: !title ? 'Основное' : !day || !time ? 'Время' : 'Место',
    message:
      items.length > 0 ? `Заполните обязательные поля: ${items.join(', ')} и ${last}.` : `Заполните поле: ${last}.`,
    inline: false,
  }
}

/** A leg that still stands half typed in its small form would be lost. */
function legError({ type, draftLegs }: ActivityForm): StepProblem | null {
  // Leg drafts count for a trip alone, so those left in the form after a change of type don't
  // block a meeting.
  const missing = type === 'trip' ? draftLegs.flatMap(missingEnds) : []
  if (missing.length === 0) return null
  return { step: 'Маршрут', message: `Отрезок не дописан: укажите, ${missing.join(' и ')}.`, inline: false }
}

/** The whole form once more: time has passed since its steps were left. */
export const publishError = (form: ActivityForm, phrase: boolean, now = Date.now()): StepProblem | null =>
  missingFieldsError(form, phrase) ?? timeError(form, now) ?? legError(form)
