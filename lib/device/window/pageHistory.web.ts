import { useNavigation } from 'expo-router'
import type { NavigationProp, ParamListBase } from 'expo-router/react-navigation'

import { withinTime } from '../../async/waiting'

/** By then the browser has gone back, or has nowhere to go. */
const GOING_BACK_MS = 200

/**
 * Takes the screens below the current one out of the browser's history. It would keep their pages when a whole
 * navigator is replaced, and its back button would lead into them.
 */
export function useForgetScreensBelow(): () => Promise<void> {
  const navigation = useNavigation<NavigationProp<ParamListBase>>()
  return async () => {
    const state = navigation.getState()
    if (state.routes.length < 2) return
    const wentBack = new Promise<void>(resolve => window.addEventListener('popstate', () => resolve(), { once: true }))
    navigation.reset({ ...state, index: 0, routes: state.routes.slice(-1) })
    await withinTime(wentBack, GOING_BACK_MS, undefined)
  }
}

export const reloadPage = (): void => location.reload()

// The router reads the address for its first render and listens only after it. It would miss a Back in between, and
// write the former address over the page that the user went to. The app's entry imports this module.
window.addEventListener('popstate', reloadPage)

/** The router has begun to listen. */
export const leaveHistoryToRouter = (): void => window.removeEventListener('popstate', reloadPage)
