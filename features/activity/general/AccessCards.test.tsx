/*
 * Renders the secret and the private place together, both withheld from the viewer, and counts the
 * hints that take their place.
 */
import { render, screen } from '@testing-library/react-native'

import type { Activity } from '@/lib/records'
import { activityOf } from '@/test/activity'

import { PrivatePlaceCard, SecretCard } from './AccessCards'

/**
 * `fields` are spread last, so a test may override the locked defaults.
 */
function show(fields: Partial<Activity>) {
  const activity = activityOf({ secretLocked: true, userPlace: { name: 'Дом', canSee: false }, ...fields })
  render(
    <>
      <SecretCard activity={activity} />
      <PrivatePlaceCard activity={activity} />
    </>,
  )
}

// Two hints mean one from each card; a meeting that is over or cancelled leaves none.
test.each([
  ['upcoming', 2],
  ['completed', 0],
  ['cancelled', 0],
] as const)('a stranger is told of what only guests read while it may still open: %s', (status, told) => {
  show({ status })
  expect(screen.queryAllByText(/видят участники/)).toHaveLength(told)
})

test('a guest to whom the service shows neither is told whom to ask', () => {
  show({ myMembershipStatus: 'confirmed' })
  expect(screen.getAllByText(/спросите у организатора в чате\.$/)).toHaveLength(2)
  expect(screen.queryByText(/видят участники/)).toBeNull()
})
