/*
 * Calls the service as people of the sample world and checks what a meeting leaves behind:
 * debriefs, scores, reviews, the shared summary, attendance and promises. Paths get their ids from
 * the sample keys through small helpers. The expected values rest on who is silent, absent or
 * going in the sample meetings, so a change there can break tests here. Tests that take attendance
 * at `pasta` first move the clock 30 days on, since that meeting is still to come.
 */
import { DAY_MS } from '@/lib/durations'
import type {
  Activity,
  ActivityMember,
  DebriefView,
  MeetingPromise,
  OpenDebriefs,
  Recap,
  ShareSummary,
  Trust,
} from '@/lib/records'

import { meetingId, type MeetingKey } from '../activities/sample/meetings'
import { personId, type PersonKey } from '../people/sample'
import { useService } from '../testing'

/**
 * The tests need a fresh world each: attendance marked at `pasta` in one would spoil the empty
 * list of comers that another starts from.
 */
const service = useService()

const at = (meeting: MeetingKey) => `/activities/${meetingId(meeting)}` as const
const debriefOf = (who: string, meeting: MeetingKey) => service.act<DebriefView>(who, `GET ${at(meeting)}/debrief`)
/**
 * The query brings its own question mark, as in `?status=done`.
 */
const promisesOf = async (who: string, query = '') =>
  (await service.act<{ items: MeetingPromise[] }>(who, `GET /me/promises${query}`)).items

/**
 * The writer is always masha and the meeting `obed`, so the others must have been there. The
 * spaces around the text are there to be trimmed.
 */
async function write(direction: string, ...others: PersonKey[]): Promise<MeetingPromise[]> {
  const body = { direction, userIds: others.map(personId), text: ' Трек ' }
  return (await service.act<{ promises: MeetingPromise[] }>('masha', `POST ${at('obed')}/promises`, body)).promises
}

// The first two rows fail on who asks, although the meeting is over. In the third the guest passes
// that check and fails on the time.
test.each<[why: string, who: string, meeting: MeetingKey, code: string]>([
  ['an outsider', 'vera', 'vchera', 'FORBIDDEN'],
  ['somebody marked as absent', 'pasha', 'vchera', 'FORBIDDEN'],
  ['a guest of a running meeting', 'masha', 'sad', 'NOT_FINISHED'],
])('%s has no debrief', async (_why, who, meeting, code) => {
  await expect(debriefOf(who, meeting)).rejects.toMatchObject({ code })
})

test.each(['complete', 'dismiss'])('a debrief blocks until its %s, and can be changed after it', async ending => {
  const open = () => service.act<OpenDebriefs>('lev', 'GET /me/debriefs')
  // Writing alone does not close a debrief, so it still blocks afterwards.
  await service.act('lev', `PATCH ${at('seans')}/debrief`, { rating: 3, insights: 'Мысль' })
  expect((await open()).blocking?.id).toBe(meetingId('seans'))

  await service.act('lev', `POST ${at('seans')}/debrief/${ending}`, {})
  // The change is merged over what is stored: `closed` stays true and the insight survives, with
  // just the rating going from 3 to 4.
  await service.act('lev', `PATCH ${at('seans')}/debrief`, { rating: 4 })
  expect(await open()).not.toHaveProperty('blocking')
  expect((await debriefOf('lev', 'seans')).debrief).toMatchObject({ rating: 4, insights: 'Мысль' })
})

test('the host reads scores only once three guests have given them', async () => {
  const recap = async () => (await service.act<{ recap: Recap }>('masha', `GET ${at('obed')}/recap`)).recap
  const score = (who: string, scores: object) => service.act(who, `PATCH ${at('obed')}/debrief`, scores)
  // These are three scores but two guests, as masha is the host and does not count towards the
  // three.
  for (const who of ['masha', 'lena', 'dima']) await score(who, { rating: 2, repeatScore: 2 })
  expect(await recap()).not.toHaveProperty('avgRating')
  await score('yulia', { rating: 5 })
  // Once yulia is the third guest, the host's score counts in the mean too: (2 + 2 + 2 + 5) / 4 =
  // 2.75.
  expect(await recap()).toMatchObject({ avgRating: 2.75 })
  // No repeat score came from yulia, so that field still has two guests and stays hidden.
  expect(await recap()).not.toHaveProperty('avgRepeatScore')
})

test('the summary quotes the newest public phrase', async () => {
  await service.act('ilya', `PATCH ${at('vchera')}/debrief`, { highlight: 'Новая', highlightPublic: true })
  // Written last but not public, so the summary has to pass over it to the phrase before.
  await service.act('oleg', `PATCH ${at('vchera')}/debrief`, { highlight: 'Тайная', highlightPublic: false })
  const { summary } = await service.act<{ summary: ShareSummary }>('masha', `GET ${at('vchera')}/share-summary`)
  expect(summary.highlight).toBe('Новая')
})

test('the summary counts those who came, and does not take a sign-up for that', async () => {
  const read = () => service.act<{ summary: ShareSummary }>('katya', `GET ${at('pasta')}/share-summary`)
  service.moveClock(30 * DAY_MS)
  // Nobody is marked yet, so the text falls back to the number of sign-ups.
  expect((await read()).summary).toMatchObject({ peopleCount: 0, text: expect.stringMatching(/: записалось \d+$/) })
  const entries = [{ userId: personId('masha'), attended: true }]
  await service.act('masha', `POST ${at('pasta')}/attendance`, { entries })
  expect((await read()).summary).toMatchObject({ peopleCount: 1, text: expect.stringMatching(/: нас было 1$/) })
})

test('a second review replaces the first, and nobody reviews themselves or a stranger', async () => {
  const rate = (who: PersonKey, rating: number) =>
    service.act('masha', `PUT ${at('obed')}/debrief/reviews/${personId(who)}`, { rating, comment: null })
  await rate('lena', 2)
  await rate('lena', 5)
  // The first is the author herself, the second was not at this meeting.
  for (const who of ['masha', 'vera'] as const) await expect(rate(who, 5)).rejects.toMatchObject({ status: 400 })
  expect((await debriefOf('masha', 'obed')).myReviews).toEqual([{ targetUserId: personId('lena'), rating: 5 }])
})

test('the question about the app comes from the third meeting on, until it is answered', async () => {
  // In the sample past dima was at this one meeting, while masha was at far more than three.
  expect((await debriefOf('dima', 'obed')).askMustHave).toBe(false)
  expect((await debriefOf('masha', 'obed')).askMustHave).toBe(true)
  await service.act('masha', 'POST /me/must-have', { answer: 'very', activityId: meetingId('obed') })
  // The answer belongs to the person, so the question is gone from the debriefs of other meetings
  // too.
  expect((await debriefOf('masha', 'vchera')).askMustHave).toBe(false)
})

test('a promise to several people is a record each, mirrored for the other side', async () => {
  const [first, second] = await write('given', 'dima', 'lena')
  // The fallback `'none'` makes the test fail if neither record has a group id.
  expect(second).toMatchObject({ groupId: first?.groupId ?? 'none', mine: 'given', text: 'Трек' })
  expect(await promisesOf('dima')).toMatchObject([
    { id: first?.id, mine: 'received', counterpart: { id: personId('masha') } },
  ])
  // The answer puts the newest first, so lena's record, made second, leads.
  expect((await promisesOf('masha'))[0]).toEqual(second)
  expect(await promisesOf('dima', '?status=done')).toEqual([])
})

// A row without a status is allowed. Declining is for the one who owes the promise and did not
// write it down; removing is for the writer.
test.each<[direction: string, who: string, deed: string, status?: number]>([
  ['given', 'masha', 'done'],
  ['given', 'dima', 'done'],
  ['given', 'lena', 'done', 403],
  ['given', 'masha', 'declined', 403],
  ['given', 'dima', 'declined', 403],
  ['received', 'masha', 'declined', 403],
  ['received', 'dima', 'declined'],
  ['received', 'masha', 'removed'],
  ['received', 'dima', 'removed', 403],
])('what masha wrote down as %s, %s wants %s: %s', async (direction, who, deed, status = undefined) => {
  const [promise] = await write(direction, 'dima')
  const call =
    deed === 'removed'
      ? service.act(who, `DELETE /promises/${promise?.id}`)
      : service.act(who, `PATCH /promises/${promise?.id}`, { status: deed })
  // A deed that succeeds answers with an empty object, a refused one is reduced to its status
  // number.
  expect(await call.catch((refusal: { status: number }) => refusal.status)).toEqual(status ?? {})
  // A refused deed must leave the promise pending. A removed one is no longer in the list, hence
  // the fallback.
  expect((await promisesOf('dima'))[0]?.status ?? 'removed').toBe(status ? 'pending' : deed)
})

test('a closed promise stays as it is', async () => {
  const [closed] = await promisesOf('masha', '?status=done')
  const reopening = service.act('masha', `PATCH /promises/${closed?.id}`, { status: 'pending' })
  await expect(reopening).rejects.toMatchObject({ code: 'PROMISE_CLOSED' })
})

test('to a guest even the host has not come until somebody is marked', async () => {
  const comers = async () => {
    const { members } = await service.act<{ members: ActivityMember[] }>('katya', `GET ${at('pasta')}/members`)
    return members.filter(({ checkedIn }) => checkedIn).map(({ id }) => id)
  }
  service.moveClock(30 * DAY_MS)
  expect(await comers()).toEqual([])
  const entries = [{ userId: personId('anya'), attended: true }]
  await service.act('masha', `POST ${at('pasta')}/attendance`, { entries })
  // Marking one guest also makes the host count as having come, without a mark of her own.
  expect(await comers()).toEqual([personId('masha'), personId('anya')])
})

test('one guest who came does not tell that the others stayed away', async () => {
  const mark = (who: PersonKey, attended: boolean) =>
    service.act('masha', `POST ${at('pasta')}/attendance`, { entries: [{ userId: personId(who), attended }] })
  const told = async () => {
    const { trust } = await service.act<{ trust: Trust }>('masha', `GET /users/${personId('katya')}`)
    const { activity } = await service.act<{ activity: Activity }>('vera', `GET ${at('obed')}`)
    return [trust.attendanceRate, activity.hostLastMeeting]
  }
  service.moveClock(30 * DAY_MS)
  await mark('anya', true)
  // An unmarked katya does not lower her rate, and a single mark gives no count for the host's
  // last meeting.
  expect(await told()).toEqual([1, undefined])
  await mark('katya', false)
  // As a guest katya came to `vchera`, `partiya` and `pirog`, so one absence makes it 3 of 4.
  expect(await told()).toEqual([0.75, { came: 1, total: 2 }])
})
