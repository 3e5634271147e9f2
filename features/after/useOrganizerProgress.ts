import { getOrganizerProgress } from '@/lib/activities/after/recaps'
import { type Loaded, useLoad } from '@/lib/async/useLoad'
import type { OrganizerProgress } from '@/lib/records'

/** The user's counts for the ladder, asked whenever the user comes back. After a failure the last ones stay. */
export const useOrganizerProgress = (): Loaded<OrganizerProgress | null> =>
  useLoad(getOrganizerProgress, [], { onFocus: true })
