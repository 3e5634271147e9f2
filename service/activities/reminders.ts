/** What falls due by the clock alone: reminders, seats that are no longer kept, the next meeting of a series. */
import { DAY_MS, HOUR_MS, WEEK_MS } from '@/lib/durations'
import { dotted } from '@/lib/text/dotted'

import { moscowClock } from '../core/clock'
import { type NotificationType, notify } from '../notifications/live'
import type { World } from '../world'
import { askWhoComes, fillSeats } from './joining'
import type { StoredActivity } from './records'
import { inviteToNext, keepOneAhead } from './repeating'
import { endOf, insiders, startOf, wasThere } from './rules'

interface Due {
  at: number
  act: () => void
}

function duesOf(world: World, activity: StoredActivity): Due[] {
  const { id, title, place, hostId, seriesId } = activity
  const start = startOf(activity)
  const end = endOf(activity)
  const tell = (userIds: string[], type: NotificationType, headline: string, body = title) => {
    for (const userId of userIds) notify(world, userId, { type, title: headline, body, data: { activityId: id } })
  }
  const guests = () => insiders(activity).slice(1)
  const present = () => (guests().length > 0 ? insiders(activity).filter(userId => wasThere(activity, userId)) : [])

  const nextInSeries = [
    { at: start, act: () => seriesId && keepOneAhead(world, seriesId) },
    { at: end, act: () => seriesId && inviteToNext(world, seriesId) },
    // The one a week before may have been deleted.
    { at: end - WEEK_MS, act: () => seriesId && inviteToNext(world, seriesId) },
  ]
  if (activity.cancelled) return nextInSeries
  return [
    { at: start - DAY_MS, act: () => askWhoComes(world, activity) },
    { at: start - DAY_MS, act: () => fillSeats(world, activity) },
    // On a phone without a signal «через час» would come late, and be untrue.
    {
      at: start - HOUR_MS,
      act: () => tell(guests(), 'meeting_start', `Встреча в ${moscowClock(start)}`, dotted(title, place)),
    },
    ...nextInSeries,
    { at: end + HOUR_MS, act: () => tell(present(), 'debrief_open', 'Как всё прошло?') },
    { at: end + 12 * HOUR_MS, act: () => guests().length > 0 && tell([hostId], 'host_recap', 'Итоги вашей встречи') },
  ]
}

/** Does all that falls due up to a moment, each thing at its own time and in order. */
export function passTime(world: World, until: number): void {
  for (;;) {
    const dues = [...world.activities.values()]
      .flatMap(activity => duesOf(world, activity))
      .filter(({ at }) => at > world.passedUntil && at <= until)
    if (dues.length === 0) break
    // What is done may bring new things with it, so only the next moment is certain.
    const next = Math.min(...dues.map(({ at }) => at))
    world.clock.at(next, () => dues.filter(({ at }) => at === next).forEach(({ act }) => act()))
    world.passedUntil = next
  }
  world.passedUntil = until
}
