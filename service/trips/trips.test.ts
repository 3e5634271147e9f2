/*
 * Checks who may add, change and read the legs of one sample meeting, and what an edit keeps. Both
 * tests create legs with `add`, which posts the same bus ride and varies only the person and the
 * `mine` flag; `edit` then patches a leg by its returned id. Reads are matched by id, so other
 * legs of the meeting do not matter.
 */
import type { TripLeg } from '@/lib/records'

import { meetingId } from '../activities/sample/meetings'
import { useService } from '../testing'

const service = useService()
const legs = `/activities/${meetingId('kazan')}/legs` as const
const LEG = {
  kind: 'bus',
  fromTitle: 'Москва',
  toTitle: 'Казань',
  reference: null,
  departAt: '2026-03-14T06:00:00.000Z',
  departTz: 'Europe/Samara',
  bookingUrl: null,
  bookingName: null,
  bookingMime: null,
}

const add = async (who: string, mine: boolean) =>
  (await service.act<{ leg: TripLeg }>(who, `POST ${legs}`, { ...LEG, mine })).leg
/**
 * The undefined zone overrides the one spread from `LEG`, so the patch names no new zone and the
 * first test can see the stored one survive.
 */
const edit = (who: string, { id }: TripLeg) =>
  service.act<{ leg: TripLeg }>(who, `PATCH ${legs}/${id}`, { ...LEG, kind: 'car', departTz: undefined })

test('the common route belongs to the host, the own way to whoever goes it', async () => {
  await expect(add('masha', false)).rejects.toMatchObject({ status: 403 })
  await expect(service.act('vera', `GET ${legs}`)).rejects.toMatchObject({ status: 403 })
  const [common, own] = [await add('aigul', false), await add('masha', true)]

  await expect(edit('masha', common)).rejects.toMatchObject({ status: 403 })
  await expect(edit('aigul', own)).rejects.toMatchObject({ status: 403 })
  expect(await edit('masha', own)).toMatchObject({ leg: { kind: 'car', departTz: 'Europe/Samara', user: {} } })
})

test('nobody reads the way of somebody who has left', async () => {
  const read = async () => (await service.act<{ legs: TripLeg[] }>('masha', `GET ${legs}`)).legs
  const { id } = await add('kostya', true)
  // Seen before the leave, so its absence afterwards can only come from leaving.
  expect(await read()).toContainEqual(expect.objectContaining({ id }))
  await service.act('kostya', `POST /activities/${meetingId('kazan')}/leave`)
  expect(await read()).not.toContainEqual(expect.objectContaining({ id }))
})
