import { createContext, use } from 'react'

/** The meeting whose page stands beside the lists; undefined where there is no room for one. */
export const ShownBeside = createContext<string | undefined>(undefined)

/** Whether a meeting's card is to be marked; undefined while none is. */
export function useIsShownBeside(id: string): boolean | undefined {
  const shownId = use(ShownBeside)
  return shownId === undefined ? undefined : shownId === id
}
