/*
 * Drives meetings through a service whose clock stands still until a test moves it, then checks
 * what time alone has brought: reminders, debriefs, the next meeting of a series and the
 * invitations to it. Requests go through service.act as a named sample person, and the results are
 * read back the same way, from an activity, an inbox or a series. Moments are written as distances
 * from NOON, and moveClock adds to where the clock already stands, so the order of moves within a
 * test matters. A test starts again from NOON and the sample meetings, whatever an earlier one has
 * deleted.
 */
import { DAY_MS, HOUR_MS, MINUTE_MS } from '@/lib/durations'
import type { Activity, Notification, Page, RepeatDraft, Series } from '@/lib/records'

import { communityId } from '../communities/sample'
import { isoOf } from '../core/clock'
import { personId } from '../people/sample'
import { useService } from '../testing'
import { meetingId } from './sample/meetings'

/** A Saturday noon in Moscow. */
const NOON = Date.parse('2026-03-14T09:00:00.000Z')
const service = useService({ now: () => NOON })

/**
 * Starts on Monday 16 March at 12:00 in Moscow. With endsAt null the meeting counts as three hours
 * long, which the expected times below rely on. A capacity of 0 doesn't keep guests out: two of
 * them join in the first test.
 */
const TEA = {
  type: 'coffee',
  title: 'Чай',
  description: null,
  place: 'Чистые пруды',
  lat: 55.76,
  lng: 37.64,
  secret: null,
  startsAt: isoOf(NOON + 2 * DAY_MS),
  endsAt: null,
  capacity: 0,
  visibility: 'public',
  requiresApproval: false,
  trackingEnabled: false,
  interestTags: [],
  communityId: null,
}

/**
 * Reads the meeting as this person sees it, so myRole is theirs and not the host's.
 */
const read = async (who: string, id: string) =>
  (await service.act<{ activity: Activity }>(who, `GET /activities/${id}`)).activity
/**
 * The roles come back in the order of the names given; undefined stands for somebody with no role
 * there.
 */
const rolesIn = (id: string, ...people: string[]) => Promise.all(people.map(async who => (await read(who, id)).myRole))
/**
 * Keeps the order of the inbox, the newest first. Notifications about other meetings, or without
 * data, are dropped, so the exact comparisons hold whatever else the samples bring.
 */
const inboxAbout = async (who: string, activityId: string) => {
  const { items } = await service.act<{ items: Notification[] }>(who, 'GET /notifications')
  return items.filter(({ data }) => data?.activityId === activityId).map(({ type, createdAt }) => [type, createdAt])
}

test('a meeting lives by the clock, and everybody is told in time and in order', async () => {
  const { activity } = await service.act<{ activity: Activity }>('vera', 'POST /activities', TEA)
  const { id } = activity
  await service.act('masha', `POST /activities/${id}/join`)
  await service.act('sonya', `POST /activities/${id}/join`)
  await service.act('sonya', `POST /activities/${id}/confirm`)
  // A function, because the same request is made twice: two hours before the start, when it is
  // refused, and at the start, when it goes through.
  const checkIn = () => service.act('masha', `POST /activities/${id}/checkins`, { method: 'manual' })

  service.moveClock(2 * DAY_MS - 2 * HOUR_MS)
  await expect(checkIn()).rejects.toMatchObject({ code: 'CHECKIN_CLOSED' })
  service.moveClock(2 * HOUR_MS)
  expect((await read('masha', id)).status).toBe('ongoing')
  await checkIn()
  service.moveClock(3 * HOUR_MS)
  expect((await read('masha', id)).status).toBe('completed')
  // Goes past the last thing due, the host's recap twelve hours after the end; the clock stood at
  // the end, so a day is enough.
  service.moveClock(DAY_MS)

  // Though the clock leapt, the times are those at which things fell due. From a start at NOON + 2
  // days: the question a day before, the reminder an hour before, the debrief an hour after the
  // end, which is 3 + 1 = 4 hours after the start.
  expect(await inboxAbout('masha', id)).toEqual([
    ['debrief_open', isoOf(NOON + 2 * DAY_MS + 4 * HOUR_MS)],
    ['meeting_start', isoOf(NOON + 2 * DAY_MS - HOUR_MS)],
    ['confirm_request', isoOf(NOON + DAY_MS)],
  ])
  // Sonya had confirmed before the question fell due, so she isn't asked. She hasn't checked in
  // either, and still gets the debrief.
  expect((await inboxAbout('sonya', id)).map(([type]) => type)).toEqual(['debrief_open', 'meeting_start'])
  const reminder = service.pushes().find(({ data }) => data.type === 'meeting_start' && data.activityId === id)
  expect(reminder).toMatchObject({ title: 'Встреча в 12:00', body: 'Чай · Чистые пруды' })
  // The host is no guest of her own meeting. Her recap comes twelve hours after the end, 3 + 12 =
  // 15 hours after the start, and is sent because somebody else was coming.
  expect((await inboxAbout('vera', id))[0]).toEqual(['host_recap', isoOf(NOON + 2 * DAY_MS + 15 * HOUR_MS)])
})

test('whoever goes is asked a day before, and again at a new time, which takes the old question away', async () => {
  const { activity } = await service.act<{ activity: Activity }>('vera', 'POST /activities', TEA)
  const tea = `/activities/${activity.id}` as const
  await service.act('masha', `POST ${tea}/join`)
  const move = (startsAt: number) => service.act('vera', `PATCH ${tea}`, { startsAt: isoOf(startsAt) })
  const told = async () => {
    const { items } = await service.act<{ items: Notification[] }>('masha', 'GET /notifications')
    return items.filter(({ data }) => data?.activityId === activity.id).map(({ title }) => title)
  }

  // Lands exactly on the moment a day before the start; passTime takes in what is due at the very
  // moment it runs up to.
  service.moveClock(DAY_MS)
  expect(await told()).toEqual(['Пн, 16 марта, 12:00. Вы придёте?'])
  await service.act('masha', `POST ${tea}/confirm`)
  // The new start is 21 hours away, so the moment a day before it has already gone by. The
  // question has to come with the change itself, and Masha's earlier yes doesn't spare her from
  // it.
  await move(NOON + 2 * DAY_MS - 3 * HOUR_MS)
  expect(await told()).toEqual(['Пн, 16 марта, 09:00. Вы придёте?', 'Новое время встречи'])
  // Now four days from NOON, with the clock at one: too early to ask. The question for 09:00 goes,
  // and both notes of a new time stay.
  await move(NOON + 4 * DAY_MS)
  expect(await told()).toEqual(['Новое время встречи', 'Новое время встречи'])
  service.moveClock(2 * DAY_MS)
  expect((await told())[0]).toBe('Ср, 18 марта, 12:00. Вы придёте?')

  // After the cancelling, a further change of time goes through but tells nobody: the newest
  // notification and the last push are still those of the cancelling, with the hour that held
  // then.
  await service.act('vera', `POST ${tea}/cancel`, { reason: 'Потоп' })
  await move(NOON + 3 * DAY_MS + HOUR_MS)
  expect((await told())[0]).toBe(`Отменена встреча: ${TEA.title}`)
  expect(service.pushes().at(-1)?.body).toBe('среда, 18 марта в 12:00 · Потоп')
})

test('an invitation names the day and hour of its meeting, also once that has moved', async () => {
  const { activity } = await service.act<{ activity: Activity }>('vera', 'POST /activities', TEA)
  await service.act('vera', `POST /activities/${activity.id}/invitations`, { userIds: [personId('masha')] })
  // The clock doesn't move here. The invitation already in the inbox takes on the new time, from
  // Monday the 16th to Wednesday the 18th.
  await service.act('vera', `PATCH /activities/${activity.id}`, { startsAt: isoOf(NOON + 4 * DAY_MS) })
  const { items } = await service.act<{ items: Notification[] }>('masha', 'GET /notifications')
  const invitation = items.find(({ type, data }) => type === 'invitation' && data?.activityId === activity.id)
  expect(invitation?.body).toBe('Чай: среда, 18 марта в 12:00')
})

test('an open debrief suggests at first, then holds up the next meeting, and is forgotten after a week', async () => {
  const debriefs = () => service.act<object>('masha', 'GET /me/debriefs')
  const lunch = { id: meetingId('obed'), title: 'Долгий обед без повода' }
  expect(await debriefs()).toMatchObject({ suggested: lunch })
  expect(await debriefs()).not.toHaveProperty('blocking')
  service.moveClock(25 * HOUR_MS)
  expect(await debriefs()).toMatchObject({ blocking: lunch })
  service.moveClock(7 * DAY_MS)
  // Denies this one lunch and no more: a debrief of another meeting may be holding things up by
  // then.
  expect(await debriefs()).not.toMatchObject({ blocking: lunch })
})

test('a weekly series always has one meeting ahead, without the guests of the last', async () => {
  const next = async (id: string) =>
    (await service.act<{ series: Series }>('timur', `GET /activities/${id}/series`)).series.next
  const first = await read('timur', meetingId('beg'))
  // One minute past the start, since the next meeting is made when the present one begins. The
  // first is then under way and no longer counts as the one ahead.
  service.moveClock(Date.parse(first.startsAt) - NOON + MINUTE_MS)
  const second = await next(first.id)
  expect(second?.startsAt).toBe(isoOf(Date.parse(first.startsAt) + 7 * DAY_MS))
  // The copy leaves the members out, so the host is the one person going.
  expect(await read('timur', second!.id)).toMatchObject({ title: first.title, goingCount: 1, myRole: 'owner' })

  // The second meeting still takes place within the 21 days. Its start calls keepOneAhead as
  // before, which makes nothing for a series that is no longer active.
  await service.act('timur', `DELETE /activities/${first.id}/series`)
  service.moveClock(21 * DAY_MS)
  expect(await next(second!.id)).toBeUndefined()
})

test.each(['was', 'would have been'])('whoever %s at a weekly meeting is invited to the next', async how => {
  const first = await read('timur', meetingId('beg'))
  // More than may be invited at once.
  service.addGuests(first.id, 100)
  if (how !== 'was') await service.act('timur', `POST /activities/${first.id}/cancel`, { reason: 'Гололёд' })
  service.moveClock(Date.parse(first.startsAt) - NOON + MINUTE_MS)
  const { series } = await service.act<{ series: Series }>('timur', `GET /activities/${first.id}/series`)
  const next = `/activities/${series.next!.id}` as const
  // Sergey has to be in and out before the first meeting ends. That leaves him marked as gone from
  // the next one, and inviteToNext passes over such people even if they are regulars.
  await service.act('timur', `POST ${next}/invitations`, { userIds: [personId('sergey')] })
  await service.act('sergey', `POST ${next}/leave`)

  // Takes the clock past the end of the first meeting, when the regulars are invited. This happens
  // for a cancelled one too: its place in the series still falls due.
  service.moveClock(DAY_MS)
  expect(await read('misha', series.next!.id)).toMatchObject({ myRole: 'invited' })
  expect(await read('sergey', series.next!.id)).not.toHaveProperty('myRole')
})

test('a long holiday or an evening given up ends no invitations to a series, but a refusal does', async () => {
  const run = `/activities/${meetingId('beg')}` as const
  await service.act('timur', `PATCH ${run}`, { requiresApproval: true })
  await service.act('masha', `POST ${run}/join`)
  await service.act('timur', `POST ${run}/members/${personId('masha')}/reject`)
  // Leaving one evening is not a refusal: both still count through the earlier meetings they were
  // at. Masha's rejection takes her out of the regulars.
  for (const who of ['misha', 'sergey']) await service.act(who, `POST ${run}/leave`)

  let nextId = meetingId('beg')
  // Called off before its start, each week's meeting still brings the next. The three cancelled
  // ones don't count towards the last three held, so the search for regulars reaches back to those
  // before the holiday.
  for (let week = 0; week < 3; week += 1) {
    await service.act('timur', `POST /activities/${nextId}/cancel`, { reason: 'Праздник' })
    service.moveClock(7 * DAY_MS)
    const { series } = await service.act<{ series: Series }>('timur', `GET ${run}/series`)
    nextId = series.next!.id
  }
  // Lev ran with them, but too long ago.
  expect(await rolesIn(nextId, 'misha', 'sergey', 'masha', 'lev')).toEqual(['invited', 'invited', undefined, undefined])
})

test('a series no longer calls whoever has ignored three of its meetings', async () => {
  // Four meetings begin in 28 days. When the fourth ends, the last three held are the second,
  // third and fourth, and Misha answered none of them; having been at the first no longer counts.
  service.moveClock(28 * DAY_MS)
  const { series } = await service.act<{ series: Series }>('timur', `GET /activities/${meetingId('beg')}/series`)
  expect(await read('misha', series.next!.id)).not.toHaveProperty('myRole')
})

test('a series goes on with the week after a deleted meeting, and calls people to it in its own time', async () => {
  const deleted = await read('timur', meetingId('beg'))
  await service.act('timur', `DELETE /activities/${deleted.id}`)
  // Asks through an earlier meeting of the same series, as the deleted one can't be read any more.
  const { series } = await service.act<{ series: Series }>('timur', `GET /activities/${meetingId('beg 0')}/series`)
  // The deleted meeting was still ahead, where nextWeekly counts at least one week on from it, so
  // its own date isn't filled again.
  expect(series.next?.startsAt).toBe(isoOf(Date.parse(deleted.startsAt) + 7 * DAY_MS))
  expect(await read('misha', series.next!.id)).not.toHaveProperty('myRole')
  // The deleted meeting has nothing due any more. The call comes from the new one, a week before
  // its own end, which is when the deleted one would have ended.
  service.moveClock(Date.parse(deleted.endsAt!) - NOON)
  expect(await read('misha', series.next!.id)).toMatchObject({ myRole: 'invited' })
})

test('a series ends with its only meeting', async () => {
  const { activity } = await service.act<{ activity: Activity }>('vera', 'POST /activities', TEA)
  await service.act('vera', `POST /activities/${activity.id}/series`)
  // Nothing is left in the series after this, so keepOneAhead has no reason to copy the deleted
  // meeting to the week after.
  await service.act('vera', `DELETE /activities/${activity.id}`)
  const { items } = await service.act<Page<Activity>>('vera', 'GET /me/activities?role=host')
  expect(items.map(({ title }) => title)).not.toContain(TEA.title)
})

test('an evening added to a series changes neither its day nor its place; regulars are called where it takes a week', async () => {
  const first = await read('timur', meetingId('beg'))
  const run = `/activities/${first.id}` as const
  await service.act('timur', `POST ${run}/organizers`, { userId: personId('misha'), role: 'admin' })
  const { draft } = await service.act<{ draft: RepeatDraft }>('misha', `GET ${run}/repeat-draft`)
  const add = async (startsAt: string) => {
    // The groupId ties the evening to the series without making it one of its own, so keepOneAhead
    // doesn't take it as a pattern for title, place or day.
    const body = { ...TEA, startsAt, groupId: draft.seriesId }
    return (await service.act<{ activity: Activity }>('misha', 'POST /activities', body)).activity
  }
  // Half a week off the rhythm. Counted from the series' own meeting at 14 days it is 10.5 days
  // away, no whole number of weeks, so regulars aren't called to it.
  const extra = await add(isoOf(Date.parse(first.startsAt) + 3.5 * DAY_MS))
  // The draft proposes the week after the first, the very hour the series would have taken. It
  // therefore moves on to 14 days, and regulars are called to this one in its place.
  const repeat = await add(draft.startsAt)

  service.moveClock(Date.parse(first.endsAt!) - NOON)
  const own = async () => {
    const { items } = await service.act<{ items: Activity[] }>('timur', 'GET /me/activities?role=host')
    return items.filter(({ status }) => status === 'upcoming')
  }
  const [next, ...others] = await own()
  expect(others).toEqual([])
  // The week after has its run already.
  expect(next).toMatchObject({
    title: first.title,
    place: first.place,
    startsAt: isoOf(Date.parse(first.startsAt) + 14 * DAY_MS),
  })
  expect(await rolesIn(extra.id, 'timur', 'sergey')).toEqual([undefined, undefined])
  expect(await rolesIn(repeat.id, 'timur', 'sergey')).toEqual(['invited', 'invited'])
  expect(await rolesIn(next!.id, 'misha', 'sergey')).toEqual([undefined, undefined])

  // Misha's added evening carries no series of its own to call people onwards. The meeting at 14
  // days does it, a week before its end, exactly where the clock now stands.
  service.moveClock(7 * DAY_MS)
  expect(await rolesIn(next!.id, 'misha', 'sergey')).toEqual(['invited', 'invited'])
  service.moveClock(7 * DAY_MS)
  expect((await own()).map(({ startsAt }) => startsAt)).toEqual([isoOf(Date.parse(first.startsAt) + 21 * DAY_MS)])
})

test('a series goes on when its first evening is deleted and an added one stays', async () => {
  const { activity } = await service.act<{ activity: Activity }>('vera', 'POST /activities', TEA)
  const tea = `/activities/${activity.id}` as const
  await service.act('vera', `POST ${tea}/series`)
  const { draft } = await service.act<{ draft: RepeatDraft }>('vera', `GET ${tea}/repeat-draft`)
  const startsAt = isoOf(NOON + 3 * DAY_MS)
  const added = await service.act<{ activity: Activity }>('vera', 'POST /activities', {
    ...{ ...TEA, startsAt },
    groupId: draft.seriesId,
  })
  // Unlike a series with a single meeting, this one still holds the added evening, so it lives on.
  // The pattern is the deleted evening: 2 + 7 = 9 days from NOON, not 3 + 7.
  await service.act('vera', `DELETE ${tea}`)
  const { series } = await service.act<{ series: Series }>('vera', `GET /activities/${added.activity.id}/series`)
  expect(series).toMatchObject({ active: true, next: { startsAt: isoOf(NOON + 9 * DAY_MS) } })
})

test('a series no longer calls whoever has left its community or was removed from it', async () => {
  const club = `/communities/${communityId('beg')}` as const
  const { id, endsAt } = await read('timur', meetingId('beg'))
  // Vera shows that invitations did go out, so the missing roles of the other two come from their
  // leaving the community.
  await service.act('vera', `POST /activities/${id}/join`)
  await service.act('misha', `POST ${club}/leave`)
  await service.act('timur', `DELETE ${club}/members/${personId('sergey')}`)
  service.moveClock(Date.parse(endsAt!) - NOON)
  const { series } = await service.act<{ series: Series }>('timur', `GET /activities/${id}/series`)
  expect(await rolesIn(series.next!.id, 'misha', 'sergey', 'vera')).toEqual([undefined, undefined, 'invited'])
})
