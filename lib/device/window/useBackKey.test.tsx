import { act } from '@testing-library/react-native'
import { router, Stack } from 'expo-router'
import { renderRouter } from 'expo-router/testing-library'
import { useState } from 'react'
import { BackHandler } from 'react-native'

import { useBackKey } from './useBackKey'

const handlers: Parameters<typeof BackHandler.addEventListener>[1][] = []
jest.spyOn(BackHandler, 'addEventListener').mockImplementation((_event, handler) => {
  handlers.unshift(handler)
  return { remove: () => void handlers.splice(handlers.indexOf(handler), 1) }
})

/** Tells whether anybody in the app has taken the press. */
function pressBack(): boolean {
  let isTaken = false
  act(() => void (isTaken = handlers.some(handler => handler())))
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
  expect(router.canGoBack()).toBe(false)
  expect([pressBack(), pressBack(), pressBack()]).toEqual([true, true, false])
})
