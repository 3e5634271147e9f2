import { useEffect, useRef } from 'react'
import type { ScrollView } from 'react-native'

/** By then the keyboard has made room. */
const KEYBOARD_MS = 220
const ROOM_ABOVE = 80

/** Brings a field that has got the focus towards the top of its form. */
export function useFieldScroll() {
  const form = useRef<ScrollView>(null)
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(timer.current), [])

  const scrollToField = (fieldY: number) => {
    clearTimeout(timer.current)
    timer.current = setTimeout(() => form.current?.scrollTo({ y: Math.max(fieldY - ROOM_ABOVE, 0) }), KEYBOARD_MS)
  }
  return { form, scrollToField }
}
