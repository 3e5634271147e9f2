/*
 * Checks that a deferred tour hint is used up by the first visit to its place, whether or not its
 * card was seen. Both tests open a route that draws the hint, then look at the screen and at the
 * cached list of places left.
 */
import '@/test/reanimated'

import { act, userEvent, waitFor } from '@testing-library/react-native'
import { screen } from 'expo-router/testing-library'

import { cacheGet, wipeLocalData } from '@/lib/storage/cache'
import { delay } from '@/lib/async/waiting'
import { openApp } from '@/test/openApp'

import { TourHint } from './TourHint'
import { deferTour } from './tourHints'

const visitCircle = () => openApp('/circle', { circle: () => <TourHint spot="circle" /> })
const heading = () => screen.queryByRole('heading', { name: 'Ваш круг' })
const waiting = () => cacheGet('tour-deferred')

// Wiping comes first: the other way round it would erase what `deferTour` has just stored.
beforeEach(async () => {
  await wipeLocalData()
  await deferTour()
})

test('explains a place on the first visit only', async () => {
  visitCircle()
  await waitFor(() => expect(heading()).toBeOnTheScreen())
  expect(await waiting()).toEqual(['chat', 'bill'])
  await userEvent.press(screen.getByRole('button', { name: 'Понятно' }))
  expect(heading()).toBeNull()
  screen.unmount()

  visitCircle()
  // An absent heading would pass at once, so the card gets 50 ms to appear wrongly.
  await act(() => delay(50))
  expect(heading()).toBeNull()
})

test('is used up by a visit that ended before it could show', async () => {
  visitCircle()
  screen.unmount()
  await waitFor(async () => expect(await waiting()).toEqual(['chat', 'bill']))
})
