/*
 * Publishes through postActivity while the test service carries out the first POST but cuts its
 * answer. The same meeting is then tried again, and after it one with another title, and the
 * host's list shows how many exist.
 */
import { listMyActivities } from '@/lib/activities/mine'
import { pickOf } from '@/lib/activities/create/times'
import { addDays } from '@/lib/text/format'
import { useTestService } from '@/test/service'

import { BLANK_FORM } from '../form/activityForm'
import { activityBody } from './activityBody'
import { postActivity } from './postActivity'

const service = useTestService()

test('a meeting whose answer got lost is not published twice, but another one may follow', async () => {
  await service.signInAs('masha')
  const place = { place: 'Кафе', lat: 55.7, lng: 37.6 }
  const publish = (title: string, secret = '') => {
    const start = pickOf(addDays(Date.now(), 3))
    return postActivity(activityBody({ ...BLANK_FORM, ...start, title, secret }, false, place))
  }
  const published = async () => (await listMyActivities('host')).filter(({ title }) => title.startsWith('Шахматы'))

  service.refuse('POST /activities', { cut: 'answer', times: 1 })
  await expect(publish('Шахматы')).rejects.toMatchObject({ status: 0 })
  const [arrived, ...others] = await published()
  expect(others).toEqual([])
  // The secret is not among the fields that tell activities apart, so the retry finds the first
  // meeting, writes the secret into it and returns its id.
  expect(await publish('Шахматы', 'Код 0412')).toBe(arrived!.id)
  expect(await published()).toMatchObject([{ secret: 'Код 0412' }])
  await publish('Шахматы для детей')
  expect(await published()).toHaveLength(2)
})
