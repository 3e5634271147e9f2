/*
 * Edits one stored meeting through patchChanges and checks the PATCH bodies that reach the test
 * service. The form is loaded first and its body becomes the baseline; each save then builds a
 * second body from the same form plus a patch. A lost answer is played by letting the service
 * carry out a request and cutting its reply.
 */
import { getActivity } from '@/lib/activities/api'
import { meetingId, useTestService } from '@/test/service'

import { type FormPatch, pickedPlace } from '../form/activityForm'
import { formOf } from '../form/loadActivityForEdit'
import { activityBody } from './activityBody'
import { knownPlace } from './locatePlace'
import { patchChanges } from './patchChanges'

const service = useTestService()
const id = meetingId('nastolki')

/**
 * Both bodies pass through activityBody and knownPlace, so they differ by nothing but the patch.
 */
async function openEdit() {
  const loaded = formOf(await getActivity(id))
  const bodyOf = (patch: FormPatch) => {
    const form = { ...loaded, ...patch }
    return activityBody(form, false, knownPlace(form))
  }
  const patch = patchChanges(id, bodyOf({}))
  return (changes: FormPatch) => patch(bodyOf(changes))
}
const sent = () => service.requests().flatMap(({ method, body }) => (method === 'PATCH' ? [body] : []))

beforeEach(() => service.signInAs('masha'))

// Fields that belong together are sent together: the place takes its null ids along. The 24 hours
// come from the loaded form, whose body left them out while tracking was off.
test.each<[string, FormPatch, object[]]>([
  ['nothing', {}, []],
  ['a cleared text', { description: ' ', title: 'Чай' }, [{ title: 'Чай', description: null }]],
  [
    'another place, with what it refers to',
    pickedPlace({ name: 'Парк', lat: 55.7, lng: 37.6 }),
    [{ place: 'Парк', placeId: null, userPlaceId: null, lat: 55.7, lng: 37.6 }],
  ],
  [
    'another day, with its end',
    { day: '2099-03-14', time: { h: 19, m: 0 }, durationMin: null },
    [{ startsAt: new Date('2099-03-14T19:00').toISOString(), endsAt: null }],
  ],
  [
    'sharing of positions, with its way',
    { trackingEnabled: true, travelMode: 'foot' },
    [{ trackingEnabled: true, travelMode: 'foot', trackingHours: 24 }],
  ],
])('an edit sends %s and no more', async (_name, changes, bodies) => {
  await (
    await openEdit()
  )(changes)
  expect(sent()).toEqual(bodies)
})

test('an edit whose answer is lost is looked for, and not sent again', async () => {
  const save = await openEdit()
  service.refuse('PATCH /activities/*', { cut: 'answer', times: 1 })
  expect(await save({ title: 'Чай' })).toMatchObject({ title: 'Чай' })
  expect(sent()).toHaveLength(1)
})

test('a title changed back after a lost answer is changed back at the service too', async () => {
  const save = await openEdit()
  const { title } = await getActivity(id)
  service.refuse('PATCH /activities/*', { cut: 'answer', times: 1 })
  // With this read refused as well, the save can't learn that its change arrived, and rejects.
  service.refuse('GET /activities/*', { status: 503, times: 1 })
  await expect(save({ title: 'Чай' })).rejects.toMatchObject({ status: 0 })
  expect(await getActivity(id)).toMatchObject({ title: 'Чай' })
  // This body equals the loaded one, yet the title must be sent, since the service already holds
  // the other.
  await save({})
  expect(await getActivity(id)).toMatchObject({ title })
})
