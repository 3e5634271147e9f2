import { activityOf } from '@/test/activity'
import { api, path } from '../client/api'
import { listActivities } from './lists'

const one = activityOf({ id: 'one' })

test.each([
  { answer: [one], items: [one], hasList: true },
  { answer: { items: [one] }, items: [one], hasList: true },
  { answer: { activities: [one], nextCursor: 'more' }, items: [one], nextCursor: 'more', hasList: true },
  { answer: {}, items: [], hasList: false },
])('finds the meetings in $answer', async ({ answer, ...page }) => {
  jest.spyOn(api, 'get').mockResolvedValue(answer)
  expect(await listActivities(path`/activities`)).toEqual(page)
})
