/*
 * Checks that cards naming a meeting's day stop saying «Сегодня» once the date has moved on. Each
 * row draws one card alone on the index route, after a meeting on the service was moved to an hour
 * from now. The clock then jumps a day, and only after that does the app go to the background and
 * back, since the return is what makes a card look at the day again.
 */
import '../liveSocket'

import { act, screen } from '@testing-library/react-native'

import { RecapCard } from '@/features/activity/after/RecapCard'
import { SecondTableCard } from '@/features/activity/after/SecondTableCard'
import { BLANK_FORM } from '@/features/create/form/activityForm'
import { RepeatSheet } from '@/features/create/phrase/RepeatSheet'
import { SummaryCard } from '@/features/create/steps/SummaryCard'
import { DAY_MS, HOUR_MS } from '@/lib/durations'
import { dayKey } from '@/lib/text/format'

import { activityOf } from '../activity'
import { setAppState } from '../comings'
import { openApp } from '../openApp'
import { meetingId, useTestService } from '../service'

const service = useTestService()
const nothing = async () => {}

// Puts the real clock back, or the next row would start a day ahead.
afterEach(() => jest.restoreAllMocks())

test.each([
  [
    'the next meeting of a series',
    () => (
      <RecapCard
        activityId={meetingId('beg 1')}
        isOwner={false}
        canSeeRecap={false}
        canRepeat={false}
        member={false}
        isTrip={false}
      />
    ),
  ],
  ['a second table', () => <SecondTableCard activity={activityOf()} isOwner={false} />],
  ['a meeting to repeat', () => <RepeatSheet visible activities={[activityOf()]} onPick={nothing} onClose={nothing} />],
  ['a new meeting', () => <SummaryCard {...BLANK_FORM} day={dayKey(Date.now())} time={{ h: 19, m: 0 }} />],
])('%s that was today is no longer called so after a night', async (_what, draw) => {
  const startsAt = new Date(Date.now() + HOUR_MS).toISOString()
  await service.act('timur', `PATCH /activities/${meetingId('beg')}`, { startsAt, endsAt: null })
  await service.signInAs('masha')
  openApp('/', { index: draw })
  await screen.findAllByText(/Сегодня/i)
  // `spyOn` still calls the real clock at first, so the argument is the true time plus a day; from
  // then on `Date.now()` stands still at that value.
  jest.spyOn(Date, 'now').mockReturnValue(Date.now() + DAY_MS)
  act(() => {
    setAppState('background')
    setAppState('active')
  })
  expect(screen.queryByText(/Сегодня/i)).toBeNull()
})
