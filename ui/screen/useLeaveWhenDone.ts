import { useOnceFocused } from '@/lib/async/focus'

/**
 * Gives the function that leaves the screen when its slow work is done: at once, or as soon as the user is back at it.
 * The router acts on whichever screen is in front, and a form found open again would be sent a second time.
 */
export const useLeaveWhenDone: () => (leave: () => void) => void = useOnceFocused
