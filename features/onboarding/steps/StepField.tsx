import { useIsStepSaving } from '@/features/onboarding/StepShell'
import { TextField, type TextFieldProps } from '@/ui/fields/TextField'

/** A field that takes no letters while its step saves: they would be shown, and not saved. */
export const StepField = (props: TextFieldProps) => <TextField {...props} editable={!useIsStepSaving()} />
