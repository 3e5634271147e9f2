import { useEffect, useRef } from 'react'

import { useLatest } from '@/lib/async/useLatest'
import { focusOn, isTyping } from '@/lib/device/window/focus'
import type { Message } from '@/lib/records'

/**
 * As a choice of messages begins and ends, the keyboard goes on from its first one, or from what has taken that one's
 * place.
 */
export function useSelectionFocus(first: Message | undefined, messages: Message[]): void {
  const place = useRef<number>(undefined)
  useEffect(() => {
    if (first) place.current = messages.indexOf(first)
  }, [first, messages])
  const goOn = useLatest(() => {
    if (place.current !== undefined && !isTyping()) focusOn((messages[place.current] ?? messages.at(-1))?.id)
  })
  useEffect(goOn, [!first, goOn])
}
