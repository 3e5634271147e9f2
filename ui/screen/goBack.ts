import { router } from 'expo-router'

/** Back in the navigator. A screen opened by its address has nothing beneath it: from there the way leads home. */
export function goBack(): void {
  if (router.canGoBack()) router.back()
  else router.replace('/')
}
