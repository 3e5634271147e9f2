/*
 * Turns a window between 1200 and 800 wide, on either side of the 900 from which `useLayout` calls
 * it wide. The pane must stay mounted while it is out of sight, so that its field and its open
 * sheet outlast the narrow spell.
 */
import { act, fireEvent, screen } from '@testing-library/react-native'
import { useState } from 'react'
import { Dimensions, TextInput } from 'react-native'

import { useBackKey } from '@/lib/device/window/useBackKey'
import { pressBackKey } from '@/test/backKey'
import { openApp } from '@/test/openApp'
import { press } from '@/test/steps'

import { Button } from '../buttons/Button'
import { SheetFrame } from '../sheets/SheetFrame'
import { ListBesidePane } from './ListBesidePane'

const onBack = jest.fn()
const pressBack = () => act(() => void pressBackKey())

const Meetings = () => (
  <ListBesidePane hint="Выберите встречу слева" pane={<Meeting />}>
    <Button label="Найти встречу" />
  </ListBesidePane>
)

function Meeting() {
  const [isOpen, setIsOpen] = useState(false)
  useBackKey(onBack)
  return (
    <>
      <TextInput accessibilityLabel="Зачем собираемся" />
      <Button label="Ещё" onPress={() => setIsOpen(true)} />
      <SheetFrame visible={isOpen} onClose={() => setIsOpen(false)} title="Действия" />
    </>
  )
}

const turn = (width: number) =>
  act(async () => Dimensions.set({ window: { width, height: 800, scale: 1, fontScale: 1 } }))

test('a tablet turned upright keeps what is being written beside the list, and an open sheet', async () => {
  await turn(1200)
  openApp('/', { index: Meetings })
  const field = () => screen.queryByLabelText('Зачем собираемся')
  const typed = field()
  fireEvent.changeText(typed!, 'Читать вслух')
  await press('Ещё')
  await turn(800)
  // The default query passes over hidden elements, so null here doesn't mean unmounted. The
  // sheet's title below is therefore sought with hidden elements included.
  expect(field()).toBeNull()
  pressBack()
  expect(onBack).not.toHaveBeenCalled()
  screen.getByText('Действия', { includeHiddenElements: true })
  await turn(1200)
  // `toBe` compares identity: a pane mounted anew would give another field, without the typed
  // text.
  expect(field()).toBe(typed)
  pressBack()
  expect(onBack).toHaveBeenCalled()
})
