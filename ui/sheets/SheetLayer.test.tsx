import '@/test/reanimated'

import { act, screen } from '@testing-library/react-native'
import { router, Stack } from 'expo-router'
import { renderRouter } from 'expo-router/testing-library'
import { useState } from 'react'

import { Blank } from '@/test/openApp'
import { press } from '@/test/steps'

import { Button } from '../buttons/Button'
import { SheetFrame } from './SheetFrame'

function Page() {
  const [isOpen, setIsOpen] = useState(false)
  return (
    <>
      <Button label="Ещё" onPress={() => setIsOpen(true)} />
      <SheetFrame visible={isOpen} onClose={() => setIsOpen(false)} title="Действия" />
    </>
  )
}

test('a sheet closes when a notification or a link opens another screen', async () => {
  renderRouter({ _layout: () => <Stack />, index: Page, chat: Blank })
  jest.useRealTimers()
  await press('Ещё')
  expect(screen.getByText('Действия')).toBeOnTheScreen()
  act(() => router.push('/chat'))
  expect(screen.queryByText('Действия', { includeHiddenElements: true })).toBeNull()
})
