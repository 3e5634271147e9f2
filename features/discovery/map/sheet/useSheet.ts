/** Where the sheet stands: fully open, pushed down to its peek, or under a finger between the two. */
import { useState } from 'react'
import { useSharedValue, withTiming } from 'react-native-reanimated'

import { SHEET_PEEK } from './sheetHeights'

export const SLIDE = { duration: 220 }

const travelOf = (sheetH: number): number => Math.max(0, sheetH - SHEET_PEEK)

export function useSheet() {
  /** How far it is pushed down. */
  const sheetY = useSharedValue(0)
  const [sheetH, setSheetH] = useState(0)
  const [sheetHidden, setSheetHidden] = useState(false)

  const showSheet = () => {
    setSheetHidden(false)
    sheetY.set(withTiming(0, SLIDE))
  }

  const hideSheet = () => {
    setSheetHidden(true)
    sheetY.set(withTiming(travelOf(sheetH), SLIDE))
  }

  // Only a hidden sheet is moved: one that is on its way up would stop there.
  const resize = (height: number) => {
    setSheetH(height)
    if (sheetHidden) sheetY.set(travelOf(height))
  }

  return { sheetY, sheetH, sheetTravel: travelOf(sheetH), sheetHidden, setSheetHidden, showSheet, hideSheet, resize }
}

export type Sheet = ReturnType<typeof useSheet>
