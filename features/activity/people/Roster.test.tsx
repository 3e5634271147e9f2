/*
 * Checks two promises of the roster: who is marked as being of the viewer's circle, and who is
 * offered a free seat.
 */
import { render, screen } from '@testing-library/react-native'

import { activityView } from '@/lib/activities/rules'
import type { Activity } from '@/lib/records'
import { activityOf, memberOf } from '@/test/activity'

import { Roster } from './Roster'

// Both are called Яна, so a comparison by first name would mark two faces.
test('a stranger with a friend’s first name is not of the viewer’s circle', () => {
  const people = [memberOf('friend', { name: 'Яна Ли' }), memberOf('stranger', { name: 'Яна Кац' })]
  const activity = activityOf({ people, goingCount: 3, circleFriend: { name: 'Яна Ли', more: 0 } })
  render(<Roster activity={activity} view={activityView(activity, {})} query="" onQuery={() => {}} />)
  expect(screen.getAllByText('ваш круг')).toHaveLength(1)
})

// The seat is drawn in two places, the empty circles when nobody goes and the row of faces
// otherwise; the two counts are there to reach both.
test.each([0, 1])('where %d go, no seat is offered to somebody whom the host has refused', goingCount => {
  const roster = (fields: Partial<Activity>) => {
    const activity = activityOf({ goingCount, ...fields })
    return <Roster activity={activity} view={activityView(activity, {})} query="" onQuery={() => {}} />
  }
  render(roster({}))
  expect(screen.getByText('Вы?')).toBeOnTheScreen()
  screen.rerender(roster({ myMembershipStatus: 'rejected' }))
  expect(screen.queryByText('Вы?')).toBeNull()
})
