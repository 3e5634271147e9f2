import { useEffect, useState } from 'react'

const BRIEFLY_MS = 2000

/** What is wanted while a screen loads, but not for longer than people would wait on a slow line. */
export function useBriefly(isWanted: boolean): boolean {
  const [isOver, setIsOver] = useState(false)
  useEffect(() => {
    const timer = setTimeout(() => setIsOver(true), BRIEFLY_MS)
    return () => clearTimeout(timer)
  }, [])
  return isWanted && !isOver
}
