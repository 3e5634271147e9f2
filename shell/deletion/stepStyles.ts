/*
 * Gives both deletion steps the same title and note.
 */
import { TEXT, themedStyles } from '@/ui/theme'

export const useStepStyles = themedStyles(theme => ({
  title: TEXT.stateTitle(theme),
  note: TEXT.note(theme),
}))
