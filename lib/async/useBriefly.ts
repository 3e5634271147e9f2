import { useEffect, useState } from 'react'

/** What is wanted while something has just appeared, but not for longer than people would wait on a slow line. */
export function useBriefly(isWanted: boolean, ms = 2000): boolean {
  const [isOver, setIsOver] = useState(false)
  useEffect(() => {
    const timer = setTimeout(() => setIsOver(true), ms)
    return () => clearTimeout(timer)
  }, [ms])
  return isWanted && !isOver
}
