/** The kit's entry point for meeting screens: its widgets, actions and the phases of a meeting under one import. */
export { ActionSheet as ActionSheetSb } from './ActionSheet'
export { DashedCard } from './DashedCard'
export { EmptyAction } from './EmptyAction'
export { FaceRow } from './FaceRow'
export { FaceStack } from './FaceStack'
export { MeetingStatePill } from './MeetingStatePill'
export { PhraseCard } from './PhraseCard'
export { PrimaryAction } from './PrimaryAction'
export { QuickReplies } from './QuickReplies'
export { SecondaryAction } from './SecondaryAction'
export { WeekStrip } from './WeekStrip'
export {
  clockLabel,
  dayKey,
  DEFAULT_DURATION_MS,
  EVE_WINDOW_MS,
  meetingPhase,
  meetingPillLabel,
  mineLine,
  weekDays,
} from '@/lib/phases'
