/*
 * Drives the geofence sync and its background task against a simulated phone and a test service,
 * signed in as one member before each test. A sync reads the user's meetings from the service and
 * registers circles under the task's name; the tests then read that registration back, or wake the
 * task with an event and look at the requests it made. The text of the last set regions and the
 * count of stops live in the module under test, so the order of syncs, stops and wipes within a
 * test matters.
 */
import { phone } from '@/test/phoneLocation'

import { stopBackgroundWork, wipeDevice } from '@/lib/account/deviceWipe'
import { listMyNext } from '@/lib/activities/mine'
import { noteGap } from '@/lib/client/changes'
import type { GeofenceRegion } from '@/lib/device/location/trackingTypes'
import type { Activity, ActivityMember } from '@/lib/records'
import { meetingId, personId, useTestService } from '@/test/service'

import { GEOFENCE_TASK, syncGeofences, upcomingWithCoords } from './geofences'

const service = useTestService()

const WALK = meetingId('sad')
const [ENTER, EXIT] = [1, 2]

const inHours = (hours: number) => new Date(Date.now() + hours * 3_600_000).toISOString()
/**
 * Undefined means that nothing is registered, which differs from a registration with an empty
 * list. Several tests below rest on that difference.
 */
const regions = () => phone.tasks.get(GEOFENCE_TASK) as GeofenceRegion[] | undefined

beforeEach(() => service.signInAs('kostya'))

// The window is six hours to either side of now: 5.9 hours ahead is kept and 6.1 is not. A start
// that can't be read as a time is dropped too, and so is a latitude that comes as text.
test.each([
  [{ startsAt: inHours(-5) }, true],
  [{ startsAt: inHours(5.9) }, true],
  [{ startsAt: inHours(-6.1) }, false],
  [{ startsAt: inHours(6.1) }, false],
  [{ startsAt: 'скоро' }, false],
  [{ placeTbd: true }, false],
  [{ lat: '55.7' }, false],
  [{ status: 'cancelled' }, false],
  [{ status: 'completed' }, false],
])('a meeting with %o gets a region: %s', (fields, isKept) => {
  // The defaults pass every filter, so a row that is dropped is dropped for the one field it
  // overrides.
  const activity = { lat: 55.7, lng: 37.6, startsAt: inHours(1), ...fields } as Activity
  expect(upcomingWithCoords([activity])).toHaveLength(isKept ? 1 : 0)
})

test('entering the circle of a meeting checks in, and nothing else does', async () => {
  await syncGeofences()
  const region = regions()!.find(({ identifier }) => identifier === `activity:${WALK}`)
  expect(region).toMatchObject({ radius: 150, notifyOnEnter: true, notifyOnExit: false })

  // Three wakes that must do nothing: an exit, a region without the "activity:" prefix, and an
  // entry that comes with an error. The single POST expected below belongs to the fourth.
  await phone.wake(GEOFENCE_TASK, { eventType: EXIT, region })
  await phone.wake(GEOFENCE_TASK, { eventType: ENTER, region: { identifier: `place:${WALK}` } })
  await phone.wake(GEOFENCE_TASK, { eventType: ENTER, region }, { message: 'Нет GPS' })
  await phone.wake(GEOFENCE_TASK, { eventType: ENTER, region })
  const posts = service.requests().filter(({ method }) => method === 'POST')
  expect(posts.map(({ body }) => body)).toEqual([{ method: 'geofence', clientCheckinId: `geo-${WALK}` }])
  const { members } = await service.act<{ members: ActivityMember[] }>('anya', `GET /activities/${WALK}/members`)
  expect(members.find(({ id }) => id === personId('kostya'))?.arrived).toBe(true)
})

test('a return to the app moves the circle with its meeting, and leaves it alone otherwise', async () => {
  await syncGeofences()
  const before = regions()!
  await syncGeofences({ mayAsk: false })
  // Compares by identity. Each sync builds a new array, so the same one here means that the
  // regions were not set again.
  expect(regions()).toBe(before)

  await service.act('anya', `PATCH /activities/${WALK}`, { place: 'Большая Ордынка, 5', lat: 55.74, lng: 37.62 })
  await syncGeofences({ mayAsk: false })
  expect(regions()).toContainEqual(expect.objectContaining({ latitude: 55.74, longitude: 37.62 }))
  // All of the user's meetings would be megabytes after years.
  expect(service.requests().filter(({ path }) => path === '/me/activities')).toHaveLength(1)

  // A start 30 hours away is outside the window, so the old circle is dropped and no empty list is
  // registered in its place.
  await service.act('anya', `PATCH /activities/${WALK}`, { startsAt: inHours(30), endsAt: inHours(32) })
  await syncGeofences({ mayAsk: false })
  expect(regions()).toBeUndefined()
})

test('a return that knows of no meetings yet leaves the circles of the last start', async () => {
  await wipeDevice()
  await service.signInAs('kostya')
  // Stands for a registration left by an earlier process. The first sync fails on both tries
  // before it touches the regions; the second knows of no meetings, so its "[]" equals the initial
  // text and it returns early.
  phone.tasks.set(GEOFENCE_TASK, [])
  service.refuse('GET /me/activities', { status: 503 })
  await syncGeofences()
  await syncGeofences({ mayAsk: false })
  expect(regions()).toEqual([])
})

test('a return asks for no permission, and sets the circles once it was given in the settings', async () => {
  phone.allows.background = false
  await syncGeofences()
  expect(regions()).toBeUndefined()
  phone.questions = []
  await syncGeofences({ mayAsk: false })
  expect([phone.questions, regions()]).toEqual([[], undefined])

  phone.allows.background = true
  // Works only because the refused attempts did not record their regions as running; otherwise
  // this sync would find nothing changed and return.
  await syncGeofences({ mayAsk: false })
  expect(regions()).toBeDefined()
})

test('asks for no permission before there is a meeting to watch', async () => {
  Object.assign(phone.allows, { foreground: false, background: false })
  await service.signInAs('roma@example.com')
  await syncGeofences()
  expect(phone.questions).toEqual([])

  await wipeDevice()
  await service.signInAs('kostya')
  await syncGeofences()
  expect([phone.questions, regions()]).toEqual([['foreground'], undefined])
})

test('a failed sync leaves the regions; a sign-out takes them, also from a sync that is under way', async () => {
  await syncGeofences()
  // Twice, because a sync that may ask repeats a failed question once. With a single refusal the
  // second try would succeed and the failure would go untested.
  service.refuse('GET /me/activities', { status: 503, times: 2 })
  noteGap()
  await syncGeofences()
  expect(regions()).toBeDefined()

  noteGap()
  // The delay keeps the sync waiting while the stop raises its counter. When the answer comes, the
  // counters differ and the sync sets nothing.
  service.refuse('GET /me/activities', { delayMs: 300 })
  await Promise.all([syncGeofences(), stopBackgroundWork()])
  expect(regions()).toBeUndefined()
})

test('the answer that the feed has just had will do, unless it has failed', async () => {
  service.refuse('GET /me/activities', { status: 503, times: 1 })
  await listMyNext().catch(() => {})
  await syncGeofences()
  expect(regions()).toBeDefined()
  // One request is the feed's failed one, the other is the sync's own.
  expect(service.requests()).toHaveLength(2)
})
