import { render, screen } from '@testing-library/react-native'

import { activityOf } from '@/test/activity'

import { PrivatePlaceCard, SecretCard } from './AccessCards'

test.each([
  ['upcoming', 2],
  ['completed', 0],
  ['cancelled', 0],
] as const)('a stranger is told of what only guests read while it may still open: %s', (status, told) => {
  const activity = activityOf({ status, secretLocked: true, userPlace: { name: 'Дом', canSee: false } })
  render(
    <>
      <SecretCard activity={activity} />
      <PrivatePlaceCard activity={activity} />
    </>,
  )
  expect(screen.queryAllByText(/видят участники/)).toHaveLength(told)
})
