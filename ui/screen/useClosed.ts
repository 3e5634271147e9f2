import { useEffect, useRef } from 'react'

/** Gives the question whether the screen is gone, and not only under another one. */
export function useClosed(): () => boolean {
  const closed = useRef(false)
  useEffect(() => {
    closed.current = false
    return () => {
      closed.current = true
    }
  }, [])
  return () => closed.current
}
