import '@/test/reanimated'

import { act, screen } from '@testing-library/react-native'
import { router, Stack } from 'expo-router'
import { renderRouter } from 'expo-router/testing-library'

import { Blank } from '@/test/openApp'

import { useSaveForm } from './useSaveForm'

test('a form that is saved behind another screen closes on the way back, and closes no other', async () => {
  let save = async () => {}
  function Form() {
    save = useSaveForm({ typed: '', check: () => true, send: async () => {} }).save
    return null
  }
  renderRouter({ _layout: () => <Stack />, index: Blank, create: Form, chat: Blank })
  act(() => router.push('/create'))
  act(() => router.push('/chat'))
  await act(() => save())
  expect(screen).toHavePathname('/chat')
  act(() => router.back())
  expect(screen).toHavePathname('/')
})
