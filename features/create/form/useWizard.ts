/*
 * Holds the wizard's state for the creation screen and gathers the lookups, trip drafts and
 * publishing around it. Changes reach the form through `change`, which the hooks for places,
 * people, legs and stays share, so they all work on one form. Moving on first takes in what stands
 * half typed and then steps. Publishing gets a copy of the wizard with the full lists of legs and
 * stays.
 */
import { useEffect, useState } from 'react'
import { Keyboard } from 'react-native'

import { usePending } from '@/shell/PendingPicks'

import { useCommunityName } from '../lookups/useCommunityName'
import { useInvitees } from '../lookups/useInvitees'
import { usePlaceLookup } from '../lookups/usePlaceLookup'
import { usePublish } from '../publish/usePublish'
import { useLegDrafts } from '../trip/useLegDrafts'
import { useStayDrafts } from '../trip/useStayDrafts'
import type { ChangeForm, FormPatch } from './activityForm'
import { stepError } from './checks'
import { withTyped } from './choices'
import type { LoadedForm } from './loadActivityForEdit'
import { newForm, type Opening } from './opening'
import type { StepTitle } from './steps'
import { changed, isPhrase, openWizard, steppedBack, steppedOn, stepsOf } from './wizard'

export type WizardView = ReturnType<typeof useWizard>

/** All that the creation screen knows and does, for the phrase and the steps alike. It lives as long as the screen. */
export function useWizard(opening: Opening, edited?: LoadedForm, draft?: FormPatch) {
  const { day: heldDay, time: heldTime, setDay, setTime } = usePending()
  // This runs on the first render alone: a draft or an edited activity that arrives later is
  // ignored, so both must be ready before the hook mounts. An edited form is taken as it is, and a
  // draft overrides what the address and the held start gave a new one.
  const [wizard, setWizard] = useState(() =>
    openWizard(opening, edited ?? { form: { ...newForm(opening, { day: heldDay, time: heldTime }), ...draft } }),
  )
  const { form } = wizard

  // A function patch is worked out from the latest form, not the rendered one, so several changes
  // in one press build on each other.
  const change: ChangeForm = patch =>
    setWizard(current => changed(current, typeof patch === 'function' ? patch(current.form) : patch))

  // The next form begins with the start that was chosen in this one.
  const { day, time, whenTouched } = form
  useEffect(() => {
    // A start that the host has not touched, such as one from a draft, must not replace the held
    // one.
    if (!whenTouched) return
    setDay(day)
    setTime(time)
  }, [day, time, whenTouched, setDay, setTime])

  useCommunityName(form, change)
  const places = usePlaceLookup(form, change, opening)
  const people = useInvitees(form, change)
  const legs = useLegDrafts(form, change)
  const stays = useStayDrafts(form, change, places.center)

  // The order matters: the typed text, people and legs are queued before steppedOn, which
  // therefore judges a form that has them. The check before them reads the rendered form and
  // merely decides whether the keyboard goes; with a problem on the step it stays up.
  const goNext = () => {
    if (!stepError(form, wizard.step)) Keyboard.dismiss()
    change(withTyped)
    people.takeTyped()
    legs.takeTyped()
    setWizard(steppedOn)
  }
  /** Without a step, to the one before. */
  const goBackTo = (step?: StepTitle) => {
    Keyboard.dismiss()
    setWizard(current => steppedBack(current, step))
  }
  // In the phrase and on the first step there is nothing to step back to, so usePublish gets
  // undefined.
  const stepBack = !isPhrase(wizard) && stepsOf(form).indexOf(wizard.step) > 0 ? () => goBackTo() : undefined
  const complete = { ...wizard, form: { ...form, draftLegs: legs.all, draftStays: stays.all } }
  const publishing = usePublish(complete, setWizard, places.center, stepBack)
  const askForSteps = () => setWizard(current => ({ ...current, stepsAsked: true }))

  return { ...wizard, ...publishing, change, places, people, legs, stays, goNext, goBackTo, askForSteps }
}
