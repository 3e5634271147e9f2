/*
 * Checks sheets against navigation in a stack, where a page stays mounted beneath the next one. An
 * open sheet has to close when its page is left, and one that appears only afterwards must still
 * answer to its own button.
 */
import { act, fireEvent, screen } from '@testing-library/react-native'
import { router, Stack } from 'expo-router'
import { useState } from 'react'

import { createStore, useStore } from '@/lib/async/store'
import { Blank, openApp } from '@/test/openApp'
import { press } from '@/test/steps'

import { Button } from '../buttons/Button'
import { ActionSheet } from './ActionSheet'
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
  openApp('/', { index: Page, chat: Blank }, Stack)
  await press('Ещё')
  expect(screen.getByText('Действия')).toBeOnTheScreen()
  act(() => router.push('/chat'))
  // Hidden elements count here, because a sheet still open on the covered page would otherwise go
  // unnoticed.
  expect(screen.queryByText('Действия', { includeHiddenElements: true })).toBeNull()
})

test('a sheet that comes when its screen has been left can be closed', async () => {
  // Kept outside the page, so that the test can show the sheet while `/chat` is in front.
  const shown = createStore(false)
  const SlowPage = () => (
    <ActionSheet visible={useStore(shown)} onClose={() => shown.set(false)} title="Нужен доступ" options={[]} />
  )
  openApp('/', { index: SlowPage, chat: Blank }, Stack)
  act(() => router.push('/chat'))
  // The page was left before this, so leaving it had no open sheet to close, and «Отмена» has to
  // do it.
  act(() => shown.set(true))
  // The test's renderer takes it for hidden with its page.
  fireEvent.press(screen.getByText('Отмена', { includeHiddenElements: true }))
  expect(screen.queryByText('Нужен доступ', { includeHiddenElements: true })).toBeNull()
})
