/** The creation screen as a record: its form, the step that it stands on and what it complains of; and its moves. */
import { whenFromParams } from '@/lib/activities/create/here'

import type { ActivityForm, FormPatch } from './activityForm'
import { stepError, type StepProblem } from './checks'
import { seatsOf } from './choices'
import type { LoadedForm } from './loadActivityForEdit'
import { isPrefilled, type Opening } from './opening'
import { BASE_STEPS, MEETING_STEPS, type StepTitle, TRIP_STEPS } from './steps'

interface WizardError {
  message: string
  /** A failure, which stays until the next attempt or step; else a check, which goes once it is met. */
  sticky: boolean
  /** A failure without an answer, of which another try finds out what became. */
  mayBePublished?: boolean
}

export interface Wizard {
  opening: Opening
  form: ActivityForm
  /** Its seats before anybody was called. */
  offeredSeats: number
  /** The host has left the phrase for all settings. There is no way back. */
  stepsAsked: boolean
  step: StepTitle
  error: WizardError | null
  /** The fields say what they lack. */
  showErrors: boolean
}

const CALM = { error: null, showErrors: false }

export const isPhrase = ({ form, stepsAsked }: Wizard): boolean => !form.stored && form.type !== 'trip' && !stepsAsked

export function stepsOf({ type, stored }: Pick<ActivityForm, 'type' | 'stored'>): StepTitle[] {
  const steps = type === 'trip' ? TRIP_STEPS : stored ? BASE_STEPS : MEETING_STEPS
  return steps.map(({ title }) => title)
}

/** A phrase always has a start that lies ahead. */
function withPhraseStart(wizard: Wizard): Wizard {
  const { opening, form } = wizard
  if (!isPhrase(wizard)) return wizard
  // A draft's start holds over the address, and what the host has chosen outlasts a detour through a trip's steps.
  const asked = form.whenTouched || isPrefilled(opening) ? {} : opening
  return { ...wizard, form: { ...form, ...whenFromParams(asked, form) } }
}

export const openWizard = (opening: Opening, { form, error }: LoadedForm): Wizard =>
  withPhraseStart({
    opening,
    form: { ...form, capacity: seatsOf(form) },
    offeredSeats: form.capacity,
    stepsAsked: false,
    step: 'Основное',
    error: error ? { message: error, sticky: true } : null,
    showErrors: false,
  })

/** A stay that this form has added is for the whole trip, wherever that moves. */
const staysOf = ({ draftStays, day, endDay }: ActivityForm): ActivityForm['draftStays'] =>
  day && endDay ? draftStays.map(stay => (stay.id ? stay : { ...stay, checkIn: day, checkOut: endDay })) : draftStays

export function changed(before: Wizard, patch: FormPatch): Wizard {
  const form = { ...before.form, ...patch }
  if (form.day && form.endDay && form.endDay < form.day) form.endDay = null
  form.draftStays = staysOf(form)
  form.capacity = seatsOf(form, before.offeredSeats)
  // Another kind has other steps.
  const step = stepsOf(form).includes(before.step) ? before.step : 'Основное'
  // The phrase needs none of what its steps would.
  const isMended = before.error?.sticky === false && (isPhrase(before) || !stepError(form, step))
  const after = { ...before, form, step, ...(isMended && CALM) }
  return isPhrase(before) ? after : withPhraseStart(after)
}

/** Goes to the step that has the problem. */
export const refused = (wizard: Wizard, { step, message, inline }: StepProblem): Wizard => ({
  ...wizard,
  step,
  error: inline ? null : { message, sticky: false },
  showErrors: true,
})

function neighbour({ form, step }: Wizard, distance: 1 | -1): StepTitle {
  const steps = stepsOf(form)
  return steps[steps.indexOf(step) + distance] ?? step
}

export function steppedOn(wizard: Wizard): Wizard {
  const problem = stepError(wizard.form, wizard.step)
  return problem ? refused(wizard, problem) : { ...wizard, ...CALM, step: neighbour(wizard, 1) }
}

/** The way back has no checks. */
export const steppedBack = (wizard: Wizard, step = neighbour(wizard, -1)): Wizard =>
  step === wizard.step ? wizard : { ...wizard, step, error: null }
