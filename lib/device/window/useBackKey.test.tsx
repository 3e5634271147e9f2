/*
 * Opens a screen over a wizard with two steps left and presses Back until nobody takes the key.
 */
import { act } from '@testing-library/react-native'
import { router, Stack } from 'expo-router'
import { renderRouter } from 'expo-router/testing-library'
import { useState } from 'react'

import { pressBackKey } from '@/test/backKey'

import { useBackKey } from './useBackKey'

function pressBack(): boolean {
  let isTaken = false
  act(() => void (isTaken = pressBackKey()))
  return isTaken
}

function Wizard() {
  const [step, setStep] = useState(2)
  useBackKey(step > 0 ? () => setStep(step - 1) : undefined)
  return null
}

test('a screen has the key only while it is in front and wants it', () => {
  renderRouter({ _layout: () => <Stack />, index: Wizard, login: () => null })
  act(() => router.push('/login'))
  pressBack()
  // The covered wizard left the first press to the navigator, which closed the login screen.
  expect(router.canGoBack()).toBe(false)
  // Steps 2 and 1 take a press each; at 0 the wizard hands over `undefined` and lets go.
  expect([pressBack(), pressBack(), pressBack()]).toEqual([true, true, false])
})
