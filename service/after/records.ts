/** What the service remembers of what people say after a meeting. */
import type { DebriefWrite } from '@/lib/records'

export interface StoredDebrief extends DebriefWrite {
  /** Completed or dismissed. */
  closed: boolean
}
