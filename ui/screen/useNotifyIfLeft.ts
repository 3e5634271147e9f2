import { notify } from '../toast/toast'
import { useStillOpen } from './useStillOpen'

/**
 * Gives the notice of a failure that the screen itself shows, too: only whoever has left that gets it. They would take
 * for done what they did there.
 */
export function useNotifyIfLeft(): typeof notify {
  const isStillOpen = useStillOpen()
  return (title, message) => {
    if (!isStillOpen()) notify(title, message)
  }
}
