/** Tells whoever wants to know which step a person has reached in a longer form. */
type StepSink = (step: string) => void

let sink: StepSink | null = null

export function setStepSink(next: StepSink | null): void {
  sink = next
}

export const uxStep = (step: string): void => sink?.(step)
