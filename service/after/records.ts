/** What the service remembers of what people say after a meeting. */
import type { DebriefWrite, MeetingPromise, MustHaveAnswer } from '@/lib/records'

export interface StoredDebrief extends DebriefWrite {
  /** Completed or dismissed. */
  closed: boolean
}

export interface StoredPromise extends Omit<MeetingPromise, 'mine' | 'activity' | 'counterpart'> {
  activityId: string
}

export const afterRecords = () => ({
  /** The oldest first. */
  promises: new Map<string, StoredPromise>(),
  /** How much each person would miss the app. */
  mustHaveAnswers: new Map<string, MustHaveAnswer>(),
})
