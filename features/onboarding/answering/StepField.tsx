import { TextField, type TextFieldProps } from '@/ui/fields/TextField'

import { useIsStepSaving } from '../StepShell'

/** A field that takes no letters while its step saves: they would be shown, and not saved. */
export const StepField = (props: TextFieldProps) => <TextField {...props} editable={!useIsStepSaving()} />
