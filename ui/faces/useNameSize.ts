import { useState } from 'react'
import type { LayoutChangeEvent } from 'react-native'

import { useTextScale } from '../Text'
import { Type } from '../theme'

const LEAST_SIZE = 0.8 * Type.label
const WIDE_LETTERS = /[жмфшщыюmw]/gi

/**
 * In parts of the font's size, and rather too wide than too narrow: a phone can measure a text only by drawing it, and a
 * name that lacks a point would lose two letters.
 */
const widthOf = (name: string): number => 0.5 + 0.56 * name.length + 0.2 * (name.match(WIDE_LETTERS)?.length ?? 0)

/** How wide the longest of these names is at its full size. */
export const fullWidth = (names: string[]): number => Type.label * Math.max(0, ...names.map(widthOf))

/** One size for all names under faces, as the longest needs it. `onLayout` is for a view that is as wide as `columns` faces. */
export function useNameSize(names: string[], columns = 1) {
  const scale = useTextScale()
  const [room, setRoom] = useState(Infinity)
  const fitting = (Type.label * room) / (columns * fullWidth(names) * scale)
  return {
    fontSize: Math.max(LEAST_SIZE, Math.min(Type.label, fitting)),
    onLayout: ({ nativeEvent }: LayoutChangeEvent) => setRoom(nativeEvent.layout.width),
  }
}
