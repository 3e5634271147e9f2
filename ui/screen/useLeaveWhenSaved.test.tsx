/*
 * Saves a form that lies beneath `/map` and then returns to it, once with its text unchanged and
 * once corrected meanwhile. The path at the end tells whether the form closed or stayed.
 */
import '@/test/reanimated'

import { act, screen } from '@testing-library/react-native'
import { router, Stack } from 'expo-router'
import { renderRouter } from 'expo-router/testing-library'
import { useState } from 'react'

import { Blank } from '@/test/openApp'

import { notify } from '../toast/toast'
import { goBack } from './goBack'
import { useLeaveWhenSaved } from './useLeaveWhenSaved'

jest.mock('../toast/toast')

test.each([
  ['closes a form that is as it was saved', 'Дом', '/'],
  ['leaves one open that was corrected from another screen meanwhile', 'Дача', '/create'],
])('%s', (_name, typed, ends) => {
  let type = (_text: string) => {}
  let finish = () => {}
  function Form() {
    const [text, setText] = useState('Дом')
    const leave = useLeaveWhenSaved(text)
    type = setText
    finish = () => leave('Дом', goBack)
    return null
  }
  renderRouter({ _layout: () => <Stack />, index: Blank, create: Form, map: Blank })
  act(() => router.push('/create'))
  act(() => router.push('/map'))
  act(() => finish())
  // Typed after `finish`, so the comparison has to use the text held on return: «Дача» against the
  // saved «Дом» keeps the form open.
  act(() => type(typed))
  expect(notify).not.toHaveBeenCalled()
  act(() => router.back())
  expect(screen).toHavePathname(ends)
})
