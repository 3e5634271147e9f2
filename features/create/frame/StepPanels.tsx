/*
 * Chooses the fields to show for the step that the wizard stands on. The form is spread into every
 * panel together with change, through which edits go back to the wizard; the lookups go only to
 * the panels that use them.
 */
import type { ReactElement } from 'react'

import type { WizardView } from '../form/useWizard'
import { stepsOf } from '../form/wizard'
import { PurposeRulesFields } from '../steps/PurposeRulesFields'
import { StepAccess } from '../steps/StepAccess'
import { StepBasics } from '../steps/StepBasics'
import { StepPeople } from '../steps/StepPeople'
import { HowToFindField, StepPlace } from '../steps/StepPlace'
import { StepTime } from '../steps/StepTime'
import { StepTopics } from '../steps/StepTopics'
import { WeeklyToggle } from '../steps/WeeklyToggle'
import { StepRoute } from '../trip/StepRoute'
import { StepStay } from '../trip/StepStay'

/** The panels of the current step. Each takes from the form the fields that its props name. */
export function StepPanels({ step, form, change, showErrors, places, people, legs, stays }: WizardView): ReactElement {
  const fields = { ...form, change, showErrors }
  // There is no default, so a new step title without a case fails the type check.
  switch (step) {
    // Purpose and rules stand here only for kinds without the step «О чём»; otherwise they would
    // be asked twice.
    case 'Основное':
      return (
        <>
          <StepBasics {...fields} />
          {!stepsOf(form).includes('О чём') && <PurposeRulesFields {...fields} />}
        </>
      )
    case 'О чём':
      return (
        <>
          <StepTopics {...fields} />
          <PurposeRulesFields {...fields} />
        </>
      )
    // Weekly repetition is offered only for a new meeting, neither for a trip nor in an edit.
    case 'Время':
      return (
        <>
          <StepTime {...fields} />
          {!form.stored && form.type !== 'trip' && <WeeklyToggle {...fields} />}
        </>
      )
    case 'Место':
      return (
        <>
          <StepPlace {...fields} {...places} />
          <HowToFindField {...fields} />
        </>
      )
    case 'Маршрут':
      return <StepRoute {...fields} legs={legs} />
    case 'Жильё':
      return <StepStay {...fields} stays={stays} />
    case 'Кто идёт':
      return <StepPeople {...fields} people={people} />
    case 'Доступ':
      return <StepAccess {...fields} />
  }
}
