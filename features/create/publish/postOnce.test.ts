/*
 * Checks that the function from one postOnce call stands for one form: its retries end in a single
 * meeting, while a second call publishes another. Answers are cut after the service has done the
 * work, and the host's list is refused once, so that a first try ends without knowing what became
 * of it.
 */
import { listMyActivities } from '@/lib/activities/mine'
import { pickOf } from '@/lib/activities/create/times'
import { addDays } from '@/lib/text/format'
import { useTestService } from '@/test/service'

import { BLANK_FORM } from '../form/activityForm'
import { activityBody } from './activityBody'
import { postOnce } from './postOnce'

const service = useTestService()

const bodyOf = (title: string, daysAhead = 3) => {
  const start = pickOf(addDays(Date.now(), daysAhead))
  return activityBody({ ...BLANK_FORM, ...start, title }, false, { place: 'Кафе', lat: 55.7, lng: 37.6 })
}
const published = async () =>
  (await listMyActivities('host')).map(({ title }) => title).filter(title => title.startsWith('Шахматы'))

beforeEach(() => service.signInAs('masha'))

test('a meeting whose answers get lost is published once, as the form says last', async () => {
  const publish = postOnce()
  service.refuse('POST /activities', { cut: 'answer', times: 1 })
  service.refuse('GET /me/activities', { status: 503, times: 1 })
  await expect(publish(bodyOf('Шахматы'))).rejects.toMatchObject({ status: 0 })
  service.refuse('PATCH /activities/*', { cut: 'answer', times: 1 })
  await expect(publish(bodyOf('Шахматы для детей'))).rejects.toMatchObject({ status: 0 })
  // Title and start both tell activities apart, so a search by this latest body alone would find
  // nothing and a second meeting would be posted.
  await publish(bodyOf('Шахматы в парке', 4))
  expect(await published()).toEqual(['Шахматы в парке'])
})

test('another form publishes another meeting, whatever became of the first', async () => {
  service.refuse('POST /activities', { cut: 'answer', times: 1 })
  service.refuse('GET /me/activities', { status: 503, times: 1 })
  await expect(postOnce()(bodyOf('Шахматы'))).rejects.toMatchObject({ status: 0 })
  // A new postOnce call must not take the first form's leftover for its own meeting.
  await postOnce()(bodyOf('Шахматы для детей'))
  expect((await published()).sort()).toEqual(['Шахматы', 'Шахматы для детей'])
})
