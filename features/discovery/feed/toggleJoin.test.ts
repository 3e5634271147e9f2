import { waitFor } from '@testing-library/react-native'
import { Alert } from 'react-native'

import { readings } from '@/lib/activities/known'
import { MINE_KEY } from '@/lib/activities/mine'
import { delay } from '@/lib/async/waiting'
import { api, path } from '@/lib/client/api'
import type { Activity } from '@/lib/records'
import { cacheGet } from '@/lib/storage/cache'
import { quoted } from '@/lib/text/quotes'
import { meetingId, useTestService } from '@/test/service'
import { toasts } from '@/test/steps'

import { joinFromWeek, toggleJoin } from './toggleJoin'

const service = useTestService()

/** The meeting as its card shows it, after each change. */
const seen: Pick<Activity, 'joined' | 'myMembershipStatus' | 'goingCount'>[] = []
let card: Activity

readings.watch(() => {
  card = readings.get().get(card.id)!.record!
  const { joined, myMembershipStatus, goingCount } = card
  seen.push({ joined, myMembershipStatus, goingCount })
})
const press = () => toggleJoin(card, () => {})

async function show(key: Parameters<typeof meetingId>[0], who = 'masha') {
  await service.signInAs(who)
  const { activity } = await api.get<{ activity: Activity }>(path`/activities/${meetingId(key)}`)
  card = activity
}
const posts = () =>
  service.requests().flatMap(({ method, path: url }) => (method === 'POST' ? url.split('/').at(-1)! : []))

beforeEach(() => {
  seen.length = 0
  jest.clearAllMocks()
})

test('joins at once, and leaves again', async () => {
  await show('sketch')
  const before = card.goingCount!
  const joining = press()
  expect(seen).toEqual([{ joined: true, myMembershipStatus: 'joined', goingCount: before + 1 }])
  await joining
  await press()
  expect(seen.at(-1)).toEqual({ joined: false, myMembershipStatus: 'left', goingCount: before })
  expect(posts()).toEqual(['join', 'leave'])
})

test('a seat is kept for the next start only once the service has given it', async () => {
  await show('sketch')
  const isStored = async () => !!(await cacheGet<Activity[]>(MINE_KEY))?.some(({ id }) => id === card.id)
  const release = service.hold('POST /activities/*/join')
  const joining = press()
  await delay(50)
  expect([card.joined, await isStored()]).toEqual([true, false])
  release()
  await joining
  await waitFor(async () => expect(await isStored()).toBe(true))
})

test.each([200, 503])(
  'whoever joins within a day has said that they come, with the meeting’s read at %i',
  async status => {
    await show('shahmaty')
    if (status !== 200) service.refuse('GET /activities/*', { status })
    service.setClock(Date.parse(card.startsAt) - 20 * 3_600_000)
    jest.spyOn(Date, 'now').mockReturnValue(service.now())
    await press()
    jest.restoreAllMocks()
    expect(posts()).toEqual(['join', 'confirm'])
  },
)

test('whoever joins a meeting that was moved reads the new day, and hasn’t said that they come', async () => {
  await show('shahmaty')
  service.setClock(Date.parse(card.startsAt) - 20 * 3_600_000)
  jest.spyOn(Date, 'now').mockReturnValue(service.now())
  const startsAt = new Date(Date.parse(card.startsAt) + 48 * 3_600_000).toISOString()
  await service.act('oleg', `PATCH /activities/${card.id}`, { startsAt, endsAt: null })
  await press()
  jest.restoreAllMocks()
  expect(card).toMatchObject({ startsAt, joined: true })
  expect(posts()).toEqual(['join'])
})

test.each([
  ['that others wait for', 'ispanski', 'dasha'],
  ['at a meeting with requests', 'knigi', 'sonya'],
  ['at a meeting for the invited', 'pasta', 'anya'],
] as const)('a seat %s goes only when the user agrees', async (_why, key, who) => {
  const alert = jest.spyOn(Alert, 'alert')
  await show(key, who)
  const leaving = press()
  expect(alert.mock.lastCall?.[0]).toBe(`Отдать место в ${quoted(card.title)}?`)
  expect(posts()).toEqual([])
  alert.mock.lastCall?.[2]?.[1]?.onPress?.()
  await leaving
  expect(posts()).toEqual(['leave'])
})

test('a full meeting changes only once the service has answered', async () => {
  await show('ispanski', 'dima')
  const joining = press()
  expect(seen).toEqual([])
  await joining
  expect(seen).toEqual([{ joined: false, myMembershipStatus: 'waitlisted', goingCount: 5 }])
  expect(toasts().at(-1)).toContain('Вы в листе ожидания')
})

test('a seat that has come free in a full meeting shows, too, and who else got one', async () => {
  await show('ispanski', 'dima')
  await service.act('sonya', `PATCH /activities/${card.id}`, { capacity: 9 })
  await press()
  expect(seen).toEqual([{ joined: true, myMembershipStatus: 'joined', goingCount: 9 }])
})

test('a request never looks like a seat: its row would leave the week’s days and come back', async () => {
  await show('knigi', 'dima')
  const asked = { joined: false, myMembershipStatus: 'pending', goingCount: card.goingCount }
  await press()
  expect(seen).toEqual([asked, asked])
})

test.each([
  ['with a free seat', 'syrniki', 'masha', /^Вы идёте: Сырники против блинов, .+:30$/],
  ['that is full', 'ispanski', 'dima', /^Вы в листе ожидания/],
  ['with requests', 'knigi', 'dima', undefined],
] as const)(
  'a press in the week, where the meeting moves out of sight, says of one %s: %s',
  async (_what, key, who, said) => {
    await show(key, who)
    await joinFromWeek(card, () => {})
    expect(toasts()).toEqual(said ? [expect.stringMatching(said)] : [])
  },
)

test('what fails leaves everything as it was: a confirmed guest stays confirmed', async () => {
  await show('sad')
  const { joined, myMembershipStatus, goingCount } = card
  expect(myMembershipStatus).toBe('confirmed')
  service.refuse('POST /activities/*/leave', { status: 503 })
  await press()
  expect(seen.at(-1)).toEqual({ joined, myMembershipStatus, goingCount })
  expect(toasts().at(-1)).toBe('Не удалось отменить участие. Попробуйте ещё раз.')
})

test('says why there is no way in', async () => {
  await show('sketch')
  service.refuse('POST /activities/*/join', {
    status: 409,
    code: 'ACTIVITY_FULL',
    message: 'Мест больше нет',
    times: 1,
  })
  await press()
  expect(toasts().at(-1)).toBe('Не удалось присоединиться. Мест больше нет')
  const alert = jest.spyOn(Alert, 'alert')
  await show('sketch', 'lev')
  await press()
  expect(alert.mock.lastCall?.[0]).toBe('Сначала разбор')
  expect(seen.at(-1)).toMatchObject({ joined: card.joined, myMembershipStatus: card.myMembershipStatus })
})

test('a late answer does not undo the next press', async () => {
  await show('sketch')
  service.refuse('POST /activities/*/join', { delayMs: 100 })
  const joining = press()
  await press()
  await joining
  expect(seen.at(-1)?.myMembershipStatus).toBe('left')
})

test('a leave does not overtake a slow join', async () => {
  await show('sketch')
  service.refuse('POST /activities/*/join', { delayMs: 100 })
  await Promise.all([press(), press()])
  expect(card.joined).toBe(false)
  await show('sketch')
  expect(card.joined).toBe(false)
})

test('when a join and the leave after it both fail, the viewer is not in', async () => {
  await show('sketch')
  const { goingCount } = card
  service.refuse('POST /activities/*/*', { status: 503 })
  await Promise.all([press(), press()])
  expect(card).toMatchObject({ joined: false, goingCount })
})
