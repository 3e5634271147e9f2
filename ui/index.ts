/** What meeting screens share, under one import. Ours take each name from its own module, so nothing is only here. */
export { ActionSheet as ActionSheetSb } from './sheets/ActionSheet'
export { DashedCard } from './cards/DashedCard'
export { EmptyAction } from './states/EmptyAction'
export { FaceRow } from './faces/FaceRow'
export { FaceStack } from './faces/FaceStack'
export { MeetingStatePill } from './pills/MeetingStatePill'
export { PhraseCard } from './cards/PhraseCard'
export { PrimaryAction } from './buttons/PrimaryAction'
export { QuickReplies } from './pills/QuickReplies'
export { SecondaryAction } from './buttons/SecondaryAction'
export { WeekStrip } from './pills/WeekStrip'
export {
  clockLabel,
  dayKey,
  DEFAULT_DURATION_MS,
  EVE_WINDOW_MS,
  meetingPhase,
  meetingPillLabel,
  mineLine,
  weekDays,
} from '@/lib/activities/phases'
