/** Hands the words on a past meeting to the system's share sheet. */
import { notify } from '@/ui/toast/toast'

import { CHECK_CONNECTION } from '../../client/problems'
import { unlessSilent } from '../../client/whatBecameOf'
import { shareText } from '../../device/sharing/shareText'
import type { ShareSummary } from '../../records'
import { getShareSummary, summaryMessage } from './recaps'

export const shareSummary = (summary: ShareSummary): Promise<void> => shareText(summaryMessage(summary)).catch(() => {})

/** Reads the words afresh: they change with each debrief. */
export const shareSummaryOf = (activityId: string): Promise<void> =>
  unlessSilent(getShareSummary(activityId)).then(shareSummary, () => notify('Итог не собрался', CHECK_CONNECTION))
