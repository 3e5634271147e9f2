/*
 * Checks that work finished while its form lies beneath another screen leaves that screen alone,
 * and that the form closes once the user is back at it.
 */
import '@/test/reanimated'

import { act, screen } from '@testing-library/react-native'
import { router, Stack } from 'expo-router'
import { renderRouter } from 'expo-router/testing-library'

import { Blank } from '@/test/openApp'

import { goBack } from './goBack'
import { useLeaveWhenDone } from './useLeaveWhenDone'

test('a form that is saved behind another screen closes on the way back, and closes no other', () => {
  let finish = () => {}
  function Form() {
    const leave = useLeaveWhenDone()
    finish = () => leave(goBack)
    return null
  }
  renderRouter({ _layout: () => <Stack />, index: Blank, create: Form, chat: Blank })
  act(() => router.push('/create'))
  act(() => router.push('/chat'))
  act(() => finish())
  expect(screen).toHavePathname('/chat')
  // This one step uncovers `/create`, whose postponed `goBack` then runs, so the path ends at `/`.
  act(() => router.back())
  expect(screen).toHavePathname('/')
})
