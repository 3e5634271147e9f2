import { HOUR_MS, MINUTE_MS } from '@/lib/durations'
import type { ActivityMember, Coordinates, LivePosition } from '@/lib/records'

import { meetingId } from '../activities/sample/meetings'
import { isoOf } from '../core/clock'
import { personId } from '../people/sample'
import { useService } from '../testing'

const service = useService()

const AT = `/activities/${meetingId('sad')}/location` as const
const CLOSED = { status: 422, code: 'SHARING_CLOSED' }

const share = () => service.act<{ closesAt: string }>('masha', `POST ${AT}/sharing`)
const pointAt = (lat: number, minutesAgo = 0) => ({
  lat,
  lng: 37,
  recordedAt: isoOf(service.now() - minutesAgo * MINUTE_MS),
})
const send = (...points: object[]) => service.act('masha', `POST ${AT}/points`, { points })

async function position() {
  const { positions } = await service.act<{ positions: LivePosition[] }>('lev', `GET ${AT}/positions`)
  return positions.find(({ userId }) => userId === personId('masha'))
}

async function track() {
  const { points } = await service.act<{ points: Coordinates[] }>('lev', `GET ${AT}/track/${personId('masha')}`)
  return points.map(({ lat }) => lat)
}

async function isListedAsSharing() {
  const { members } = await service.act<{ members: ActivityMember[] }>(
    'lev',
    `GET /activities/${meetingId('sad')}/members`,
  )
  return members.find(({ id }) => id === personId('masha'))!.sharingLocation
}

test('points count once and in the order of their times, and a silent phone is told', async () => {
  await share()
  service.moveClock(10 * MINUTE_MS)
  const newest = pointAt(3)
  await send(newest)
  await send(pointAt(1, 30), pointAt(2, 5), newest)
  expect([await track(), await position()]).toMatchObject([[2, 3], { lat: 3, measured: true }])

  service.moveClock(11 * MINUTE_MS)
  expect(await position()).toMatchObject({ measured: false, ageSeconds: expect.closeTo(660, -2) })
})

test('after a switch-off nothing is shown, and only earlier points are taken, for an hour', async () => {
  await share()
  service.moveClock(10 * MINUTE_MS)
  await service.act('masha', `DELETE ${AT}/sharing`)
  service.moveClock(10 * MINUTE_MS)
  await expect(send(pointAt(9, 5))).rejects.toMatchObject(CLOSED)
  await send(pointAt(1, 15))
  expect([await track(), await position(), await isListedAsSharing()]).toEqual([[], undefined, false])

  await share()
  await send(pointAt(2, 12), pointAt(9, 5), pointAt(3))
  expect(await track()).toEqual([1, 2, 3])
  service.moveClock(HOUR_MS)
  await expect(send(pointAt(9, 72))).rejects.toMatchObject(CLOSED)
})

test('sharing is for those inside, begins until the end, and can be extended while it runs', async () => {
  await expect(service.act('vera', `POST ${AT}/sharing`)).rejects.toMatchObject({ status: 403 })
  await expect(service.act('vera', `GET ${AT}/positions`)).rejects.toMatchObject({ status: 403 })
  await expect(service.act('masha', `POST ${AT}/sharing/extend`)).rejects.toMatchObject({ code: 'NOT_SHARING' })

  const { closesAt } = await share()
  expect(await service.act('masha', `POST ${AT}/sharing/extend`)).toEqual({
    closesAt: isoOf(Date.parse(closesAt) + 2 * HOUR_MS),
  })
  service.moveClock(3 * HOUR_MS)
  await expect(share()).rejects.toMatchObject(CLOSED)
})

test.each([
  ['masha', 'lev'],
  ['lev', 'masha'],
] as const)('a position, a way, and that there are any don’t pass a block by %s of %s', async (who, whom) => {
  await share()
  await send(pointAt(1))
  expect([await track(), await position(), await isListedAsSharing()]).toMatchObject([[1], { lat: 1 }, true])
  await service.act(who, `POST /me/blocks/${personId(whom)}`)
  expect([await track(), await position(), await isListedAsSharing()]).toEqual([[], undefined, false])
})
