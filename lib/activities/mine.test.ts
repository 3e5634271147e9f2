/*
 * Checks that `listMyActivities` finds the same meeting in a bare array and under either key, with
 * `api.get` mocked.
 */
import { activityOf } from '@/test/activity'
import { api } from '../client/api'
import { listMyActivities } from './mine'

const one = activityOf({ id: 'one' })

test.each([{ answer: [one] }, { answer: { items: [one] } }, { answer: { activities: [one] } }])(
  'finds the meetings in $answer',
  async ({ answer }) => {
    jest.spyOn(api, 'get').mockResolvedValue(answer)
    expect(await listMyActivities()).toEqual([one])
  },
)
