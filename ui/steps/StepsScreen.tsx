import type { ReactNode } from 'react'

import { Button } from '../buttons/Button'
import { BottomBar } from '../screen/BottomBar'
import { Screen } from '../screen/Screen'
import { StepBody } from './StepBody'
import { nextStepLabel, StepsHeader, type StepsHeaderProps } from './StepsHeader'

interface Props extends Omit<StepsHeaderProps, 'noProgress'> {
  saving: boolean
  isSent: boolean
  onSave: () => unknown
  /** The fields of the current step. */
  children: ReactNode
}

/** An editor in steps: its button leads on, and saves on the last one. Each step starts at its top. */
export function StepsScreen({ saving, isSent, onSave, children, ...header }: Props) {
  const nextLabel = nextStepLabel(header.steps, header.index)
  const action = nextLabel
    ? { label: nextLabel, onPress: header.onNext }
    : { label: saving ? 'Сохраняем…' : 'Сохранить', onPress: onSave, disabled: saving }
  return (
    <Screen
      header={<StepsHeader {...header} />}
      footer={
        <BottomBar>
          {/* The second half of a double tap on «Далее» must neither skip the next step nor save. */}
          <Button key={header.index} {...action} />
        </BottomBar>
      }
    >
      <StepBody key={header.index} busy={isSent} style={{ gap: 16 }}>
        {children}
      </StepBody>
    </Screen>
  )
}
