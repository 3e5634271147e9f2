/*
 * Puts the mini player in place of the tab bar, fills the playlist and opens it, then goes to
 * another tab to check that it has closed.
 */
import '@/test/reanimated'

import { act, screen } from '@testing-library/react-native'
import { router } from 'expo-router'
import { Tabs } from 'expo-router/js-tabs'
import { renderRouter } from 'expo-router/testing-library'

import { Blank } from '@/test/openApp'
import { press } from '@/test/steps'

import { NewsMiniPlayer } from './NewsMiniPlayer'
import { setNewsOnScreen } from './onScreen'
import { setQueue } from './player/queue'

test('the playlist does not stay open over another tab', async () => {
  renderRouter({ _layout: () => <Tabs tabBar={() => <NewsMiniPlayer />} />, index: Blank, profile: Blank })
  // `renderRouter` switches to fake timers, so the real ones are brought back after it, not
  // before.
  jest.useRealTimers()
  act(() => {
    setNewsOnScreen(true)
    setQueue([{ id: 'vinyl', meta: { title: 'Винил', source: 'Hi-Fi' }, status: 'ready' }])
  })
  await press(/^Плейлист, материалов/)
  expect(screen.getByText('Остановить и очистить плейлист')).toBeOnTheScreen()
  act(() => router.navigate('/profile'))
  // Hidden elements are searched too: the playlist has to be gone, not just covered.
  expect(screen.queryByText('Остановить и очистить плейлист', { includeHiddenElements: true })).toBeNull()
})
