import { NavigationContext } from 'expo-router/react-navigation'
import { use, useEffect, useRef, useState } from 'react'

import { useQuestionOnUnload } from '@/lib/device/window/pageHistory'
import { useBackKey } from '@/lib/device/window/useBackKey'

import { type FilledForm, filledForms, goBack } from './goBack'
import { useClosed } from './useClosed'

export interface FormBack {
  /** What people have put in; undefined until the form is read. */
  typed: unknown
  /** It is on its way, or taken: whoever closes it now loses nothing. */
  isSent: boolean
  /** To the step before, if there is one. */
  stepBack?: () => void
}

/**
 * The way back in a form, for the back key, a browser's Back and, as the answer, the form's own button: a step at a time,
 * then out. With something typed that asks first, as do `goBack` and the navigation beside the form. `isGivenUp` tells
 * whether the user has agreed and the form has closed. A screen may also close without them, and what they have sent
 * still goes out; or it lies beneath the next one, and they come back to it.
 */
export function useFormBack({ typed, isSent, stepBack }: FormBack) {
  const screen = use(NavigationContext)
  const text = JSON.stringify(typed)
  const [opened, setOpened] = useState(text)
  if (opened === undefined && text !== undefined) setOpened(text)
  const filled = useRef<FilledForm>(undefined)
  const isClosed = useClosed()
  const isFilled = opened !== undefined && text !== opened && !isSent

  useBackKey(stepBack ?? (isFilled ? goBack : undefined))
  useQuestionOnUnload(isFilled)
  useEffect(() => {
    if (!isFilled) return
    const form = (filled.current = { screen })
    filledForms.add(form)
    // On iOS a swipe would close it without a question.
    screen?.setOptions({ gestureEnabled: false })
    return () => {
      filledForms.delete(form)
      const isOtherFilled = [...filledForms].some(other => other.screen === screen)
      screen?.setOptions({ gestureEnabled: !isOtherFilled })
    }
  }, [isFilled, screen])
  return { back: stepBack ?? goBack, isGivenUp: () => isClosed() && !!filled.current?.isGivenUp }
}
