/*
 * Opens the block as the feed route for a user in Kazan with a radius of 2 km, and checks which
 * meeting from beyond it is offered. It runs once with distances and once without, because the
 * sentence about them must follow that setting.
 */
import { screen } from '@testing-library/react-native'

import { savePrefs } from '@/lib/activities/feed/prefs'
import { api, path } from '@/lib/client/api'
import { setLocationChoice } from '@/lib/geo/locationChoice'
import { wipeLocalData } from '@/lib/storage/cache'
import { Blank, openApp } from '@/test/openApp'
import { meetingId, useTestService } from '@/test/service'

import { FeedEmptyActions } from './FeedEmptyActions'

const service = useTestService()

const KAZAN = { lat: 55.7963, lng: 49.1064 }

test.each([
  ['with the distance', false],
  ['without a word of distances that aren’t shown', true],
])('an empty surrounding shows what is a little farther away, %s', async (_what, hideDistance) => {
  await wipeLocalData()
  await service.signInAs('masha')
  await setLocationChoice('manual')
  await api.patch(path`/me`, { country: 'Россия', city: 'Казань', radiusKm: 2 })
  await savePrefs({ radiusKm: 2, timePrefs: null })
  // 0.04 degrees of latitude are about 4.4 km: outside the user's 2 km, inside the 6 km named in
  // the text.
  const farther = { place: 'Кафе у озера', lat: KAZAN.lat + 0.04, lng: KAZAN.lng }
  await service.act('polina', `PATCH /activities/${meetingId('sketch')}`, farther)

  openApp('/feed', { feed: () => <FeedEmptyActions hideDistance={hideDistance} />, 'activity/[id]': Blank })
  expect(await screen.findByRole('button', { name: /^Кофе и скетчбуки/ })).toBeOnTheScreen()
  expect(screen.getByText(/ближайшие встречи до 6 км/)).toBeOnTheScreen()
  // One line serves both rows: the sentence must be missing exactly when `hideDistance` is true.
  expect(screen.queryByText(/Расстояние на карточке настоящее/) === null).toBe(hideDistance)
  expect(screen.queryByRole('button', { name: /^Выходные в Казани/ })).toBeNull()
})
