import { type Href, router } from 'expo-router'

import { goBackBeforeReload } from '@/lib/device/window/pageHistory'

/** To the screen before. One that was opened by its address has none: from there the way leads home. */
export function goBack(): void {
  if (router.canGoBack()) router.back()
  else if (!goBackBeforeReload()) router.replace('/')
}

/**
 * From the editor of a record that was deleted to the list of its kind. The record's own page, from which the editor
 * was opened, must not stay beneath: `dismissTo` leaves it there when no list was open before.
 */
export function leaveDeleted(list: Href): void {
  if (router.canDismiss()) router.dismiss()
  router.dismissTo(list)
}
