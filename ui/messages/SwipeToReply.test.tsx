/*
 * Hands a distance to the drag helper and counts the replies: 56 is the first that answers, while
 * 55 and a drag leftwards don't.
 */
import { act, render } from '@testing-library/react-native'
import { Text } from 'react-native'

import { drag } from '@/test/drag'

import { SwipeToReply } from './SwipeToReply'

test.each([
  [55, 0],
  [56, 1],
  [-100, 0],
])('a drag of %i replies %i times', async (travelX, replies) => {
  const onReply = jest.fn()
  render(
    <SwipeToReply onReply={onReply}>
      <Text>Идём?</Text>
    </SwipeToReply>,
  )
  drag('swipe-to-reply', travelX)
  await act(async () => {})
  expect(onReply).toHaveBeenCalledTimes(replies)
})
