/*
 * Takes 0 as the present, so a request 21 minutes old has the time -1,260,000.
 */
import { waitingTime } from './waitingTime'

test.each([
  [-90, 'только что'],
  [0.5, 'только что'],
  [NaN, 'только что'],
  [21, 'ждёт 21 минуту'],
  [59, 'ждёт 59 минут'],
  [61, 'ждёт 1 час'],
  [25 * 60, 'ждёт 1 день'],
])('after %d minutes: %s', (minutes, text) => {
  expect(waitingTime(-minutes * 60_000, 0)).toBe(text)
})
