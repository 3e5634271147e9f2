/*
 * Follows a person's position from the browser's geolocation through the queue on the device to
 * the service and on to another person's map. Tests move the person in numbered steps with
 * `walkTo`, watch how many points wait with `untilQueued`, and compare what reached the service
 * with `sentSteps`. Time is pushed forward by hand, so waiting points leave when a test lets
 * enough of it pass. The later tests end the sharing in different ways and check that nothing is
 * left over for the next session.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import type { Page } from 'playwright-core'

import { HOUR_MS } from '@/lib/durations'
import type { Activity, LocationBatch } from '@/lib/records'
import { meetingId } from '@/service/activities/sample/meetings'

import { type OpenApp, useBrowser } from './browser'
import { pageOf } from './support/addresses'
import { rowsIn } from './support/device'
import { read } from './support/pastTheApp'
import { signIn, signOut } from './support/session'
import { button, press, see, seeHeading } from './support/steps'
import { comeBackAt, letPass, until, withClock } from './support/time'

const openApp = useBrowser()

const WALK = pageOf('sad')
const TRIP = pageOf('kazan')
const POINTS = 'POST /activities/*/location/points'
/**
 * How far the tests push the clock to have waiting points sent, and below it to have the other
 * person's map ask again. Values shorter than the app's own pace would leave the tests waiting in
 * vain.
 */
const UPLOAD_EVERY_MS = 120_000
const POLL_MS = 15_000

/** Spots on a line to the north of the trip's goal, 220 m apart. */
const spot = (step: number) => ({ latitude: 55.8 + step * 0.002, longitude: 49.11, accuracy: 10 })

const toggle = (page: Page) => page.getByRole('switch', { name: 'Показывать меня участникам' })

const untilQueued = (page: Page, count: number) =>
  until(async () => (await rowsIn(page, 'location_queue')) === count, `${count} points wait`)

/** The steps of all points that were sent to the service, in order. */
const sentSteps = ({ service }: OpenApp): number[] =>
  service
    .requests()
    .flatMap(({ path, body }) => (path.endsWith('/points') ? (body as LocationBatch).points : []))
    .map(({ lat }) => Math.round((lat - spot(0).latitude) / 0.002))

/** Takes its time, or the step would count as a jump. */
async function walkTo(app: OpenApp, step: number): Promise<void> {
  // One step of 220 m in 10 seconds makes 22 m/s, a speed that still passes for travel.
  await letPass(app, 10_000)
  await app.page.context().setGeolocation(spot(step))
}

const openAsMasha = (path: string) =>
  openApp({ path, as: 'masha', permissions: ['geolocation'], geolocation: spot(0), prepare: withClock })

/** The first point is sent at once. */
async function untilFirstIsSent(app: OpenApp): Promise<void> {
  // Both waits are needed. An empty queue is also what there is before the first point is
  // recorded, and a request that was sent may not have been answered yet.
  await until(() => sentSteps(app).length > 0, 'the first point is sent')
  await untilQueued(app.page, 0)
}

/** Leaves the second point waiting. */
async function shareOnMap(): Promise<OpenApp> {
  const app = await openAsMasha(`${WALK}/live-map`)
  await toggle(app.page).click()
  await see(app.page, /^Видно участникам до/)
  await untilFirstIsSent(app)
  await walkTo(app, 1)
  await untilQueued(app.page, 1)
  return app
}

test('one consents and moves, and another sees the marker move', async () => {
  const masha = await openAsMasha(`${TRIP}/live-map`)
  const lena = await openApp({ path: `${TRIP}/live-map`, as: 'lena', beside: masha, prepare: withClock })
  const { activity } = await read<{ activity: Activity }>(masha, `/activities/${meetingId('kazan')}`)
  // Counted from the start that the service gives, so it holds on whatever day the tests run. Each
  // of the two browsers has to be brought to that hour.
  const eve = Date.parse(activity.startsAt) - 5 * HOUR_MS
  for (const app of [masha, lena]) await comeBackAt(app, eve)
  await see(lena.page, /не делятся геопозицией$/)

  await toggle(masha.page).click()
  await seeHeading(masha.page, 'Геопозиция в поездке')
  await press(masha.page, 'Показывать меня')
  await see(masha.page, /^Видно участникам до/)

  const marker = button(lena.page, 'Мария Соколова на карте')
  // Lena's map is made to ask only after the point has left Masha's device; asked earlier, it
  // would come back without a marker.
  await untilFirstIsSent(masha)
  await lena.page.clock.fastForward(POLL_MS)
  const first = (await marker.boundingBox())!

  await walkTo(masha, 1)
  await untilQueued(masha.page, 1)
  await letPass(masha, UPLOAD_EVERY_MS)
  await untilQueued(masha.page, 0)
  await lena.page.clock.fastForward(POLL_MS)
  // North is up, so moving north makes `y` smaller. The 10 pixels keep a slight shift of the
  // layout from counting as a move.
  await until(async () => (await marker.boundingBox())!.y < first.y - 10, 'the marker has moved north')
})

test('points recorded offline outlive the page and arrive once; none arrives from after the switch', async () => {
  const app = await shareOnMap()
  const { page } = app
  await page.context().setOffline(true)
  // Step 1 is still waiting, so the count equals the step: two points wait after step 2, three
  // after step 3.
  for (const step of [2, 3]) {
    await walkTo(app, step)
    await untilQueued(page, step)
  }
  // Leaving while still offline ends the page before it can send anything. What arrives later must
  // come from storage on the device.
  await page.goto('about:blank')
  await page.context().setOffline(false)
  await page.goto(`${app.origin}${WALK}/live-map`)
  await see(page, /^Видно участникам до/)
  await untilQueued(page, 0)

  await walkTo(app, 4)
  await untilQueued(page, 1)
  // The slow answer has to be arranged before the switch is pressed, so that the upload of step 4
  // may still be under way when sharing stops.
  app.service.refuse(POINTS, { delayMs: 1000 })
  await toggle(page).click()
  await see(page, 'Сейчас вас не видно')
  await page.context().setGeolocation(spot(5))
  await until(() => app.service.requests().some(({ method }) => method === 'DELETE'), 'the service was told')
  // The last upload may outlast that, and would be sent anew after a reload.
  await untilQueued(page, 0)
  await walkTo(app, 6)
  await page.reload()
  await see(page, 'Сейчас вас не видно')
  await untilQueued(page, 0)
  // `sentSteps` turns latitudes back into steps: 55.804 less 55.8, over 0.002, rounds to 2.
  // Equality therefore rules out a lost, doubled or misplaced point, and steps 5 and 6, taken
  // after the switch, are absent.
  assert.deepEqual(sentSteps(app), [0, 1, 2, 3, 4])
})

test('after a sign-out no point arrives, not even when somebody else signs in', async () => {
  const app = await shareOnMap()
  const { page, service } = app
  // Refused uploads keep the point waiting until the sign-out. Had it been sent, an empty queue
  // would prove nothing.
  service.refuse(POINTS, { status: 503 })
  await app.page.goto(`${app.origin}/settings`)
  await signOut(app.page)
  assert.deepEqual([await rowsIn(page, 'location_queue'), await rowsIn(page, 'location_state')], [0, 0])

  const sentBefore = sentSteps(app)
  // The service takes points again before anybody moves, so one that outlived the sign-out would
  // show up in the list.
  service.calm()
  await walkTo(app, 2)
  await signIn(app, 'lev@example.com')
  await walkTo(app, 3)
  await letPass(app, UPLOAD_EVERY_MS)
  assert.deepEqual([await rowsIn(page, 'location_queue'), sentSteps(app)], [0, sentBefore])
})

test('a second tab takes up the sharing, and is signed out with the first', async () => {
  const app = await shareOnMap()
  // A page of the same context shares its storage with the first, which is how it finds the
  // sharing already on.
  const second = await app.page.context().newPage()
  await second.goto(`${app.origin}${WALK}/live-map`)
  await second.getByText(/^Видно участникам до/).waitFor()

  await app.page.goto(`${app.origin}/settings`)
  await signOut(app.page)
  await second.waitForURL('**/onboarding')
  assert.equal(await rowsIn(second, 'location_queue'), 0)
})

test('a session that was lost without a sign-out leaves no sharing to the next', async () => {
  const { page } = await shareOnMap()
  // This takes the session away but leaves the queue and the meeting where they are, so the app
  // has to clear them itself on its next start.
  await page.evaluate('localStorage.clear()')
  await page.reload()
  await page.waitForURL('**/onboarding')
  await untilQueued(page, 0)
  await until(async () => (await rowsIn(page, 'location_state')) === 0, 'the meeting is forgotten')
})
