import { useState } from 'react'

import type { Activity } from '@/lib/records'
import { useIsSheetOpen } from '@/ui/sheets/SheetLayer'

/** The latest record of the page. One that tells of the end waits for an open sheet, which would go with its view. */
export function useShownActivity(latest: Activity): Activity {
  const isSheetOpen = useIsSheetOpen()
  const [shown, setShown] = useState(latest)
  if (isSheetOpen && latest.status === 'completed' && shown.status !== 'completed') return shown
  if (shown !== latest) setShown(latest)
  return latest
}
