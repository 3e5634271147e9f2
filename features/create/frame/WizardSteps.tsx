/*
 * Lays out the wizard's current step with its header, footer and, on a wide window, the column of
 * steps. The wizard's state and moves come in as props; here they only become titles, labels and
 * handlers. One footer button serves the whole way: it goes on while there is a next step and
 * publishes on the last. The body is keyed by the step, so each step is mounted afresh.
 */
import { useEffect } from 'react'
import { View } from 'react-native'

import { nounsOf } from '@/lib/activities/rules'
import { useLayout } from '@/ui/screen/layout'
import { Screen } from '@/ui/screen/Screen'
import { uxStep } from '@/ui/screen/uxStep'
import { StepBody } from '@/ui/steps/StepBody'
import { nextStepLabel, StepsHeader } from '@/ui/steps/StepsHeader'
import { themedStyles } from '@/ui/theme'

import type { ActivityForm } from '../form/activityForm'
import type { WizardView } from '../form/useWizard'
import { stepsOf } from '../form/wizard'
import { StepColumn } from './StepColumn'
import { StepPanels } from './StepPanels'
import { WizardFooter } from './WizardFooter'

function wizardTitle({ type, stored }: ActivityForm): string {
  if (stored) return `Правка ${nounsOf(type).genitive}`
  return type === 'trip' ? 'Новая поездка' : 'Новая встреча'
}

/**
 * Once useInvitees has read the people behind the ids, only unread ids remain in inviteIds, so the
 * sum counts nobody twice: one such id, two friends and one phone contact give 4.
 */
function publishLabel({ type, stored, inviteIds, invitees, phoneInvitees }: ActivityForm): string {
  if (stored) return 'Сохранить'
  const inviteCount = inviteIds.length + invitees.length + phoneInvitees.length
  return inviteCount > 0 ? `Опубликовать и пригласить ${inviteCount}` : `Опубликовать ${nounsOf(type).accusative}`
}

/** The form with all its settings, one step at a time. */
export function WizardSteps(wizard: WizardView) {
  const { form, step, error, busy, legs, goNext, goBackTo, back, publish } = wizard
  const styles = useStyles()
  // On a wide window the column carries the title and the progress, so the header names the step
  // instead.
  const { wide } = useLayout()
  const title = wizardTitle(form)
  const steps = stepsOf(form)
  const index = steps.indexOf(step)
  // Empty on the last step, which is how the footer knows to publish.
  const nextLabel = nextStepLabel(steps, index)
  // Only a leg still in the form counts, so an upload for a removed one does not hold up
  // publishing.
  const isAttaching = form.draftLegs.some(({ key }) => key === legs.attachingKey)
  useEffect(() => uxStep(`шаг ${index + 1}: ${step}`), [index, step])

  return (
    <View style={styles.window}>
      {wide && <StepColumn title={title} steps={steps} index={index} onPick={goBackTo} />}
      <View style={styles.step}>
        <Screen
          header={
            <StepsHeader
              title={wide ? step : title}
              steps={steps}
              index={index}
              noProgress={wide}
              nextDisabled={busy}
              onBack={back}
              onNext={goNext}
            />
          }
          footer={
            <WizardFooter
              step={step}
              label={nextLabel ?? publishLabel(form)}
              isLastStep={!nextLabel}
              // A ticket that is still being uploaded would be left behind.
              busy={busy || (!nextLabel && isAttaching)}
              error={error?.message}
              onPress={nextLabel ? goNext : publish}
            />
          }
        >
          <StepBody key={step} busy={busy} style={{ gap: 24 }}>
            <StepPanels {...wizard} />
          </StepBody>
        </Screen>
      </View>
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  window: { flex: 1, flexDirection: 'row', backgroundColor: theme.bg },
  step: { flex: 1 },
}))
