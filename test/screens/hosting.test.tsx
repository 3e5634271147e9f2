/*
 * Drives the screens a host uses for a meeting or trip: its own page, invitations, members,
 * requests, helpers and the travel plan. A test usually prepares the service with act or refuse,
 * opens a URL as some person through open, presses and types, then compares the texts, the toasts
 * and the requests the service has logged. Changes made through service.act bypass the app, so a
 * screen learns of them by reading again, at times prompted by sendLive. Refusals have to be in
 * place before the request they are meant for, and calm lifts them.
 */
import { act, fireEvent, screen, userEvent, waitFor } from '@testing-library/react-native'
import { setStringAsync } from 'expo-clipboard'
import { router } from 'expo-router'
import { useState } from 'react'
import { ToastAndroid } from 'react-native'

import ActivityDetail from '@/app/activity/[id]'
import Invite from '@/app/activity/[id]/invite'
import Leg from '@/app/activity/[id]/leg'
import Members from '@/app/activity/[id]/members'
import Requests from '@/app/activity/[id]/requests'
import Created from '@/app/created/[id]'
import Organizers from '@/app/organizers/[id]'
import { HelperPicker } from '@/features/team/HelperPicker'
import { delay } from '@/lib/async/waiting'
import { showSystemAlert } from '@/lib/device/dialogs/systemAlert'
import { DOUBLE_TAP_MS } from '@/lib/device/taps/doubleTap'
import { DAY_MS } from '@/lib/durations'
import type { ActivityMember, InviteCandidate, Notification, TripLeg } from '@/lib/records'
import type { HelperAssignment } from '@/lib/people/helpers'

import '../flashList'
import { sendLive } from '../liveSocket'
import { Blank, GatedStack, openApp } from '../openApp'
import { communityId, meetingId, personId, useTestService } from '../service'
import { press, pressLast, tap, toasts } from '../steps'

// Stands in for the clipboard and records what was copied. It reports success unless a test makes
// a call fail.
jest.mock('expo-clipboard', () => ({ setStringAsync: jest.fn(async () => true) }))
// An empty module lets the screens be imported, but a function taken from it would be undefined,
// so no test here may go as far as reading contacts.
jest.mock('expo-contacts', () => ({}))
/** Every question is answered with its first choice. */
jest.mock('@/lib/device/dialogs/systemAlert', () => ({
  showSystemAlert: jest.fn(async ({ choices }) => choices[0].value),
}))

const service = useTestService()

/**
 * Read while the file loads, because test.each below builds its URLs from these ids before any
 * test or beforeEach has run.
 */
const KOFE = meetingId('kofe')
const TRIP = meetingId('kazan')

/**
 * The picker holds no list of its own: it is given a value and reports changes. This wrapper keeps
 * the list in state, so that a chosen helper comes back to the picker as it would on a real
 * screen.
 */
function CommunityHelpers() {
  const [helpers, setHelpers] = useState<HelperAssignment[]>([])
  return <HelperPicker what="сообщество" value={helpers} onChange={setHelpers} />
}

/**
 * The keys are route patterns, and a URL opened or pushed in a test has to match one of them.
 * 'helpers' exists for the wrapper above.
 */
const SCREENS = {
  index: Blank,
  helpers: CommunityHelpers,
  'activity/[id]': ActivityDetail,
  'activity/[id]/invite': Invite,
  'activity/[id]/leg': Leg,
  'activity/[id]/members': Members,
  'activity/[id]/requests': Requests,
  'created/[id]': Created,
  'organizers/[id]': Organizers,
}

/**
 * Signs in before the app is rendered, so the first requests are already made as that person. It
 * does not wait for content; tests await a text before they rely on the screen.
 */
async function open(url: string, who = 'masha') {
  await service.signInAs(who)
  openApp(url, SCREENS, GatedStack)
}

/**
 * Replaces the whole value in one change instead of typing letter by letter, so a second call does
 * not add to the first.
 */
const type = async (label: string, words: string) => fireEvent.changeText(await screen.findByLabelText(label), words)
const text = (words: string | RegExp) => screen.findByText(words)
/**
 * Looks at the latest toast alone. Tests may also pass a matcher such as expect.stringMatching
 * where the full words don't matter.
 */
const toast = (words: string) => waitFor(() => expect(ToastAndroid.show).toHaveBeenLastCalledWith(words, 0))
/**
 * Leaves out reads and analytics, so that tests can compare the complete list of changes without
 * being disturbed by either.
 */
const writes = () => service.requests().filter(({ method, path }) => method !== 'GET' && !path.startsWith('/analytics'))
const nameOf = (who: string) => service.person(who).name

// Forgets recorded calls, such as toasts and copied texts, between tests. The behaviour given to
// jest.fn above survives clearing.
beforeEach(() => jest.clearAllMocks())

describe('the host’s panel', () => {
  // Two hours before the start, 5 guests with 2 confirmed leave 3 marked «ждём». At 72 hours the
  // same guests have acted, but the panel neither counts confirmations nor marks anybody.
  test.each([
    [2, 'Гостей записалось 5 · подтвердили 2', 3],
    [72, 'Гостей записалось 5', 0],
  ])('%d hours before the start it reports "%s"', async (hours, report, awaited) => {
    const startsAt = new Date(Date.now() + hours * 3_600_000).toISOString()
    await service.act('masha', `PATCH /activities/${KOFE}`, { startsAt, endsAt: null })
    for (const guest of ['anya', 'oleg']) await service.act(guest, `POST /activities/${KOFE}/confirm`)
    await open(`/activity/${KOFE}`)
    await text(report)
    expect(screen.queryAllByText('ждём')).toHaveLength(awaited)
  })

  test('follows those who confirm', async () => {
    await open(`/activity/${KOFE}`)
    await text(/подтвердили 2$/)
    const { members } = await service.act<{ members: ActivityMember[] }>('masha', `GET /activities/${KOFE}/members`)
    const awaited = members.find(({ membershipStatus }) => membershipStatus === 'joined')!
    await service.act(awaited.id, `POST /activities/${KOFE}/confirm`)
    // The event carries nothing but the id of the meeting, so the new count of 3 has to come from
    // reading the service again.
    sendLive('notification.created', { notification: { data: { activityId: KOFE } } as Notification })
    await text(/подтвердили 3$/)
  })

  test('names nobody as still to invite who was invited on another screen', async () => {
    const { candidates } = await service.act<{ candidates: InviteCandidate[] }>(
      'masha',
      `GET /activities/${KOFE}/invite-candidates`,
    )
    const { name } = candidates.find(({ invited }) => !invited)!
    await open(`/activity/${KOFE}`)
    await text(name)
    act(() => router.push(`/activity/${KOFE}/invite`))
    await text('Круг')
    // Takes the first person offered, while the name was taken from the first uninvited candidate
    // of the service. The last check holds only if both lists begin with the same person.
    const [invite] = await screen.findAllByRole('button', { name: /^Позвать: / })
    // Waits out the double tap interval, so that the press is not taken for the second half of the
    // one before.
    await act(() => delay(DOUBLE_TAP_MS))
    await userEvent.press(invite!)
    await text(/^Позвали 1\./)
    await press('Готово')
    // The heading has to be back first; until then the name would be missing merely because the
    // panel is not shown.
    await text('Ещё не позвали')
    await waitFor(() => expect(screen.queryByText(name)).not.toBeOnTheScreen())
  })

  test('whoever gives up a seat is not listed any more, though the queue fills it at once', async () => {
    const full = meetingId('nastolki')
    // Counts the places on the page that show this guest, two at first. The number of guests would
    // tell nothing, since somebody from the queue takes the free seat.
    const faces = () => screen.queryAllByRole('button', { name: 'Илья' }).length
    await open(`/activity/${full}`)
    await waitFor(() => expect(faces()).toBe(2))
    await service.act('ilya', `POST /activities/${full}/leave`)
    sendLive('notification.created', { notification: { data: { activityId: full } } as Notification })
    await waitFor(() => expect(faces()).toBe(0))
  })

  test('a text stays typed when its save fails, and is forgotten once saved', async () => {
    service.refuse('PATCH /activities/*', { status: 409, message: 'Не сейчас', times: 1 })
    await open(`/activity/${KOFE}`)
    await press(/^Зачем собираемся/)
    fireEvent.changeText(screen.getByPlaceholderText('Коротко, своими словами'), '')
    await press('Сохранить')
    await toast('Не удалось сохранить. Не сейчас')
    await press('Сохранить')
    await text(/^Одной фразой/)
    // Emptied text is sent as null, not as ''. Two equal bodies show that the second press sent
    // the same edit, with nothing typed again in between.
    expect(writes().map(({ body }) => body)).toEqual([{ purpose: null }, { purpose: null }])
  })

  test('access sends only what was touched, and is saved although the answer was lost', async () => {
    await open(`/activity/${meetingId('nastolki')}`)
    await press(/^Доступ/)
    // Saving with nothing touched must send nothing: the list of writes below has a single entry,
    // from the second save.
    await press('Сохранить')
    await press(/^Доступ/)
    await press('По ссылке')
    // The service carries the change out, but its answer never arrives. The screen must find out
    // that the change took hold and show it without a failure toast.
    service.refuse('PATCH /activities/*', { cut: 'answer' })
    await press('Сохранить')
    await text('По ссылке · заявки одобряете вы')
    expect(writes().map(({ body }) => body)).toEqual([{ visibility: 'linkOnly' }])
    expect(toasts()).toEqual([])
    expect(screen.queryByText('Кто может записаться')).not.toBeOnTheScreen()
  })
})

describe('inviting', () => {
  // The service sends the same message in both rows. For 422 the toast has the app's own words,
  // for 409 it passes on those of the service.
  test.each([
    [422, 'Больше приглашений на эту встречу не добавить.'],
    [409, 'Уже в списке гостей'],
  ])('somebody found is invited without a message, and again after a refusal: %i', async (status, told) => {
    service.refuse('POST /activities/*/invitations', { status, message: 'Уже в списке гостей', times: 1 })
    await open(`/activity/${KOFE}/invite`)
    await type('Имя или никнейм', 'fedya')
    await press(nameOf('fedya'))
    await toast(`Не удалось позвать. ${told}`)
    await press(nameOf('fedya'))
    await text(/^Позвали 1\./)
    expect(writes().map(({ body }) => body)).toEqual(Array(2).fill({ userIds: [personId('fedya')] }))
  })

  // Three screens with their own search field share this rule, hence the pattern that accepts
  // either label.
  test.each([`/activity/${KOFE}/invite`, '/helpers', `/organizers/${meetingId('pasta')}`])(
    'whoever was found stays while the name is typed on: %s',
    async url => {
      await open(url)
      const field = await screen.findByLabelText(/^(Имя или никнейм|Найти по имени)$/)
      fireEvent.changeText(field, 'fed')
      // A row that can be pressed as a whole speaks the name.
      const row = () =>
        screen.queryByLabelText(new RegExp(`^${nameOf('fedya')}`)) ?? screen.queryByText(nameOf('fedya'))
      await waitFor(() => expect(row()).toBeOnTheScreen())
      fireEvent.changeText(field, 'fedy')
      // Checked at once, without waiting: between 'fed' and the answer for 'fedy' the row must not
      // vanish even for a moment.
      expect(row()).toBeOnTheScreen()
    },
  )

  test('whoever looks for a helper is told that nobody has such a name', async () => {
    await open('/helpers')
    await type('Найти по имени', 'nobody')
    await text(/^Никого не нашлось/)
  })

  test('a search that failed is not taken for nobody, and can be tried again', async () => {
    service.refuse('GET /users/search', { status: 503, times: 1 })
    await open(`/activity/${KOFE}/invite`)
    await type('Имя или никнейм', 'fedya')
    await text('Не удалось выполнить поиск')
    // An empty result and a failed search both leave no rows, so the words are what tells them
    // apart.
    expect(screen.queryByText(/^Никого не нашлось/)).toBeNull()
    await press('Повторить')
    await screen.findByRole('button', { name: nameOf('fedya') })
  })

  test('the ways to invite that did not load can be asked for again', async () => {
    service.refuse('GET /activities/*', { status: 500 })
    await open(`/activity/${KOFE}/invite`)
    await text('Встреча не загрузилась')
    service.calm()
    await press('Повторить')
    await text('По ссылке')
    expect(screen.queryByText('Встреча не загрузилась')).toBeNull()
  })

  test('the copied text ends with the whole plain link', async () => {
    await open(`/activity/${KOFE}/invite`)
    await press('Скопировать')
    await toast('Скопировано. Вставьте текст в любой чат.')
    // A dot does not match a line break, so the greeting has to be one line, followed by the link
    // on the next. The $ demands that nothing comes after the link, and \S+ leaves its host open.
    expect(jest.mocked(setStringAsync).mock.lastCall?.[0]).toMatch(
      new RegExp(`^Привет! .* Приходи!\\n\\S+/a/${KOFE}\\?utm_source=other&utm_medium=share$`),
    )
  })

  test('to a meeting for the invited people are called by name or number, not by a public link', async () => {
    await open(`/activity/${meetingId('pasta')}/invite`)
    await text('Круг')
    await text('Позвать из контактов — SMS')
    expect(screen.queryByText('По ссылке')).toBeNull()
  })

  test('those who go are not called nobody while nothing is known of them', async () => {
    // Both reads fail, so neither the meeting nor its list can supply a number; «Пока ни…» would
    // then claim something unknown.
    service.refuse('GET /activities/*', { status: 500 })
    service.refuse('GET /activities/*/members', { status: 500 })
    await open(`/activity/${KOFE}/members`)
    await text('Не удалось загрузить')
    expect(screen.queryByText(/^Пока ни/)).toBeNull()
    service.calm()
    await press('Повторить')
    await text(/^Кто идёт · 6/)
  })

  test('a reminder that failed can be sent again', async () => {
    service.refuse('POST /messages', { status: 503, times: 1 })
    await open(`/activity/${KOFE}/members`)
    await press('Напомнить')
    await toast('Не отправилось. Напоминание в чат не ушло. Попробуйте ещё раз.')
    await press('Напомнить')
    // The failed message counts as a write as well, so the second entry is the repeated one, and
    // the button turns into «Напомнили» after that.
    await waitFor(() => expect(writes()).toHaveLength(2))
    expect(screen.getByRole('button', { name: 'Напомнили' })).toBeDisabled()
    expect(writes()[1]?.body).toMatchObject({
      activityId: KOFE,
      text: 'Напоминаю: встреча «Кофе и кроссворды». Подтвердите, пожалуйста, что придёте.',
    })
  })
})

describe('after publishing', () => {
  test('nothing is copied of a trip for invited people', async () => {
    // Kind, visibility and title are handed over in the URL, as they are after publishing.
    await open(`/created/${TRIP}?type=trip&visibility=inviteOnly&title=Казань`)
    await text('Поездка создана')
    expect(setStringAsync).not.toHaveBeenCalled()
  })

  test('a link that could not be copied is only called ready', async () => {
    jest.mocked(setStringAsync).mockRejectedValueOnce(new Error('No clipboard'))
    await open(`/created/${KOFE}`)
    // A string has to match the whole text, so a longer line that also claims the link was copied
    // would not pass.
    await text('Ссылка готова')
  })

  test('the host of a community’s meeting by link learns that the members may see it, too', async () => {
    await open(`/created/${KOFE}?title=Чай&visibility=linkOnly&communityId=${communityId('nastolki')}`)
    await text(/участники сообщества могут её увидеть/)
  })

  test('a meeting that can’t be read is left to its own page', async () => {
    await open(`/created/${meetingId('imeniny')}`, 'vadim')
    await text('Встреча закрыта или её больше нет')
  })
})

// With a 500 for dasha the app moves on to kostya, so 1 of 2 requests is left. With the connection
// cut it tries dasha twice and then stops, leaving both; kostya is never tried.
test.each([
  ['goes on past an approval that fails', { status: 500 }, ['dasha', 'kostya'], '1 заявка ждёт ответа'],
  ['ends with one that gets no answer', { cut: 'connection' }, ['dasha', 'dasha'], '2 заявки ждут ответа'],
] as const)('accepting everybody %s', async (_what, trouble, tried, left) => {
  const id = meetingId('knigi')
  service.refuse(`POST /activities/*/members/${personId('dasha')}/approve`, trouble)
  await open(`/activity/${id}/requests`)
  await text('2 заявки ждут ответа')
  await press('Принимать всех сразу', 'switch')
  await toast(expect.stringMatching(/^Принимаем всех сразу/))
  await text(left)
  // The switch sends a body, the approvals send none. For those the last part but one of
  // '/activities/…/members/<id>/approve' is taken, which is the person's id.
  expect(writes().map(({ path, body }) => body ?? path.split('/').at(-2))).toEqual([
    { requiresApproval: false },
    ...tried.map(personId),
  ])
  // Turning the switch on was a request of its own and succeeded, so failed approvals do not turn
  // it back.
  expect(screen.getByRole('switch')).toBeChecked()
})

test('whoever waits is let in, also a latecomer, when the answer to «Принимать всех сразу» was lost', async () => {
  service.refuse('PATCH /activities/*', { cut: 'answer' })
  await open(`/activity/${meetingId('knigi')}/requests`)
  await text('2 заявки ждут ответа')
  // Joins after the page has read its 2 requests, and no live event tells it so. «Заявок нет.» can
  // be reached only if the app looks for requests anew rather than working through the list it
  // had.
  await service.act('dima', `POST /activities/${meetingId('knigi')}/join`)
  await press('Принимать всех сразу', 'switch')
  await text('Заявок нет.')
  expect(screen.getByRole('switch')).toBeChecked()
})

test('«Принимать всех сразу» comes at a later try, and is not read anew after a press', async () => {
  const path = `/activities/${meetingId('knigi')}` as const
  const reads = () => service.requests().filter(request => request.method === 'GET' && request.path === path)
  // Holds the first read of the meeting and answers it with 503 on release, so the requests are on
  // the screen before the switch can be.
  const release = service.hold(`GET ${path}`, { status: 503, times: 1 })
  await open(`/activity/${meetingId('knigi')}/requests`)
  await text('2 заявки ждут ответа')
  // Installed before the release, so that the wait before the next try is set on the fake clock.
  // With advanceTimers that clock also runs on by itself, which keeps other waits alive.
  jest.useFakeTimers({ advanceTimers: true })
  release()
  await waitFor(() => {
    // Each round of waitFor moves the clock 10 seconds on, until the second read appears, so the
    // test need not know the length of the wait.
    act(() => jest.advanceTimersByTime(10_000))
    expect(reads()).toHaveLength(2)
  })
  jest.useRealTimers()
  await press('Принимать всех сразу', 'switch')
  await text('Заявок нет.')
  // Still two, the failed read and the repeated one: the press has caused no third.
  expect(reads()).toHaveLength(2)
})

test('a request whose answer was lost is told as answered: the next press would hit somebody else', async () => {
  await open(`/activity/${meetingId('knigi')}/requests`)
  // The rejection is carried out and only its answer is lost. The list must shrink from 2 to 1 all
  // the same, or the host would press again on a row that has changed.
  service.refuse('POST /activities/*/members/*/reject', { cut: 'answer' })
  await press(`Отклонить заявку: ${nameOf('dasha')}`)
  await toast(expect.stringMatching(/^Заявка отклонена/))
  await text('1 заявка ждёт ответа')
})

test('a request is told as approved, also where no seat is free', async () => {
  await open(`/activity/${meetingId('nastolki')}/requests`)
  await press(`Принять заявку: ${nameOf('polina')}`)
  await toast(`Заявка одобрена. ${nameOf('polina')}`)
})

test('a request can be accepted at once although another has come beneath it', async () => {
  const id = meetingId('knigi')
  await open(`/activity/${id}/requests`)
  await text('2 заявки ждут ответа')
  // Lets the interval after opening pass, so that the arrival of the third request is the one
  // thing that could hold back the press below.
  await act(() => delay(DOUBLE_TAP_MS))
  await service.act('dima', `POST /activities/${id}/join`)
  sendLive('notification.created', { notification: { data: { activityId: id } } as Notification })
  await text('3 заявки ждут ответа')
  await press(`Принять заявку: ${nameOf('dasha')}`)
  await text('2 заявки ждут ответа')
})

// The ways to end a meeting are functions, so they run inside their test and not while the table
// is built. Moving the clock 7 days on puts the meeting in the past.
test.each([
  ['cancelled', () => service.act('vera', `POST /activities/${meetingId('knigi')}/cancel`, { reason: 'Болею' })],
  ['over', async () => service.moveClock(7 * DAY_MS)],
])('a meeting that is %s takes nobody in', async (_how, end) => {
  await end()
  await open(`/activity/${meetingId('knigi')}/requests`)
  await text('Встреча закрыта или её больше нет')
})

test('a request that was taken back meanwhile is said to be gone', async () => {
  await open(`/activity/${meetingId('knigi')}/requests`)
  await text('2 заявки ждут ответа')
  // Nobody tells the open page, so it still shows dasha and the press goes to a request that no
  // longer exists. The count then falls from 2 to 1 although the rejection failed.
  await service.act('dasha', `POST /activities/${meetingId('knigi')}/leave`)
  await press(`Отклонить заявку: ${nameOf('dasha')}`)
  await toast('Не удалось обработать заявку. Этой заявки больше нет')
  await text('1 заявка ждёт ответа')
})

describe('helpers', () => {
  test('the owner takes rights away; others only look', async () => {
    const url = `/organizers/${meetingId('nastolki')}`
    await open(url, 'ilya')
    await text(`${nameOf('katya')} · помощник`)
    // Compares all buttons on the page with the single back button, so any control offered to
    // somebody who is not the owner fails the test.
    expect(screen.getAllByRole('button')).toEqual([screen.getByRole('button', { name: 'Назад' })])

    // Takes the first app off the screen before the same URL is opened as the owner, so the
    // queries below cannot find its elements.
    screen.unmount()
    await open(url)
    await press(`Снять ${nameOf('katya')}`)
    await text('Пока вы одни')
  })

  test('a team that did not load, or who could join it, is tried again: both read as nobody', async () => {
    service.refuse('GET /activities/*/organizers', { status: 500 })
    service.refuse('GET /activities/*/members', { status: 500 })
    await open(`/organizers/${meetingId('nastolki')}`)
    await text('Не удалось загрузить')
    expect(screen.queryByText('Ведём вместе')).toBeNull()
    service.calm()
    // calm has lifted both refusals, and this one is set again, so the team loads while the people
    // who could join it do not. The two parts must recover separately.
    service.refuse('GET /activities/*/members', { status: 500 })
    await press('Повторить')
    await text(`${nameOf('katya')} · помощник`)
    await text('Не загрузилось')
    expect(screen.queryByText(/^Пока некого звать/)).toBeNull()
    service.calm()
    await press('Повторить')
    await screen.findAllByText('идёт на встречу')
  })

  test('the team of a meeting that is gone blames no connection', async () => {
    await service.act('masha', `DELETE /activities/${KOFE}`)
    await open(`/organizers/${KOFE}`)
    await text('Встреча закрыта или её больше нет')
    // Trying again can't bring back a deleted meeting, so the button is not offered.
    expect(screen.queryByRole('button', { name: 'Повторить' })).toBeNull()
  })

  test('one whose appointment lost its answer is shown as helping: another press would tell them twice', async () => {
    service.refuse('POST /activities/*/organizers', { cut: 'answer' })
    await open(`/organizers/${meetingId('pasta')}`)
    await pressLast(/^Позвать вести вместе/)
    await text(/ · помощник$/)
    expect(ToastAndroid.show).not.toHaveBeenCalled()
  })

  // A call for help takes two requests, the invitation first and the rights second. If the
  // invitation fails, 1 write is logged and the rights are never asked for; if the rights fail,
  // there are 2 and the toast says the invitation went out.
  test.each([
    ['invitations', 1, /^Не удалось позвать/],
    ['organizers', 2, /^Приглашение ушло, права — нет/],
  ])('when the call of the %s fails, a found person stays to be tried again', async (call, count, told) => {
    service.refuse(`POST /activities/*/${call}`, { status: 422 })
    await open(`/organizers/${meetingId('pasta')}`)
    await type('Найти по имени', 'timur')
    await text(nameOf('timur'))
    await press(`Позвать вести вместе: ${nameOf('timur')}`)
    await toast(expect.stringMatching(told))
    expect(writes()).toHaveLength(count)
    expect(screen.getByText(nameOf('timur'))).toBeOnTheScreen()
  })

  test('whoever was invited before becomes a helper all the same, or can be tried again', async () => {
    const meeting = `/activities/${meetingId('pasta')}` as const
    await service.act('masha', `POST ${meeting}/invitations`, { userIds: [personId('timur')] })
    // Invitations are refused for the whole test, the appointment just once. So the first press
    // fails at the appointment, and the second succeeds in spite of the 409 for the invitation.
    service.refuse('POST /activities/*/invitations', { status: 409 })
    service.refuse('POST /activities/*/organizers', { status: 409, times: 1 })
    await open(`/organizers/${meetingId('pasta')}`)
    await type('Найти по имени', 'timur')
    await press(`Позвать вести вместе: ${nameOf('timur')}`)
    await toast('Не удалось. Попробуйте ещё раз.')
    await press(`Позвать вести вместе: ${nameOf('timur')}`)
    await text(`${nameOf('timur')} · помощник`)
    expect(toasts()).toHaveLength(1)
  })

  test('the next name may be typed while somebody is still being added', async () => {
    await open(`/organizers/${meetingId('pasta')}`)
    await type('Найти по имени', 'timur')
    await text(nameOf('timur'))
    // Keeps the appointment pending while the next name is typed. When it completes, the field
    // must keep 'vera' and not be cleared.
    const release = service.hold('POST /activities/*/organizers')
    await press(`Позвать вести вместе: ${nameOf('timur')}`)
    await type('Найти по имени', 'vera')
    release()
    await text(/ · помощник$/)
    expect(screen.getByLabelText('Найти по имени')).toHaveDisplayValue('vera')
  })

  test('the picker offers nobody twice', async () => {
    await open('/helpers')
    await type('Найти по имени', 'timur')
    const row = `${nameOf('timur')}, В круге · @timur`
    // The choice of a role is answered by the mocked dialog with its first entry, which is why the
    // person becomes «Админ» without a further press.
    await press(row)
    expect(jest.mocked(showSystemAlert).mock.lastCall?.[0].choices[0].label).toBe('Админ · правит, созывает, публикует')
    await type('Найти по имени', 'timur')
    expect(screen.queryByLabelText(row)).toBeNull()
    // Taking the helper away makes the same person available to the search again.
    await press(`${nameOf('timur')}, Админ — убрать`)
    await screen.findByLabelText(row)
  })
})

describe('the plan of a trip', () => {
  test('a switch of the mode shows at once, double tap or not, and is taken back when it fails', async () => {
    // The refusal takes 500 ms, so the new mode seen before the toast cannot come from an answer.
    // After both taps the mode is the one the first set: the second, on the opposite button, must
    // not switch it back.
    service.refuse('PATCH /activities/*/legs-mode', { status: 503, delayMs: 500 })
    await open(`/activity/${TRIP}`, 'aigul')
    await screen.findByRole('button', { name: 'Править отрезок Казань — Москва' })
    await tap('Отдать маршрут участникам')
    await tap('Заполнять маршрут за всех', 100)
    expect(screen.getByText('Каждый вносит свой маршрут')).toBeOnTheScreen()
    await toast('Не получилось. Настройка маршрута не сохранилась. Проверьте связь.')
    await text('Маршрут вносит организатор')
  })

  test('a participant may change only their own leg', async () => {
    await open(`/activity/${TRIP}`, 'kostya')
    await text(/^Вы · Машина · \d/)
    expect(screen.getAllByRole('button', { name: /^Править отрезок/ })).toHaveLength(1)
  })

  test('whoever leaves the trip sees no plan any more', async () => {
    await open(`/activity/${TRIP}`, 'kostya')
    await text(/^Вы · Машина/)
    await press('Выйти из поездки')
    await text('Откроется участникам')
    expect(screen.queryByText(/^Вы · Машина/)).toBeNull()
  })

  test('that did not load is not called empty; what came stays while the rest is tried again', async () => {
    service.refuse('GET /activities/*/legs', { status: 500 })
    service.refuse('GET /activities/*/stays', { status: 500 })
    await open(`/activity/${TRIP}`, 'kostya')
    await text('План не загрузился')
    expect(screen.queryByText('Составляется')).toBeNull()

    service.calm()
    // Now the legs load and the stays still fail. The flight has to appear next to the failure
    // text, and stay there after the last try brings the flat.
    service.refuse('GET /activities/*/stays', { status: 500 })
    await press('Повторить')
    await text('Москва, SVO → Казань, KZN')
    await text('План не загрузился')

    service.calm()
    await press('Повторить')
    await text('Квартира у Кремля')
    expect(screen.queryByText('План не загрузился')).toBeNull()
    await text('Москва, SVO → Казань, KZN')
  })

  test('an empty leg is not sent', async () => {
    await open(`/activity/${TRIP}/leg?mine=1`)
    await press('Сохранить')
    await text('Укажите, куда')
    await type('Куда', 'Казань')
    // Saving marks three fields, and filling in «Куда» removes its own alert at once while the
    // other two remain, in the order of the form.
    const [from, when, ...others] = screen.getAllByRole('alert')
    expect(from).toHaveTextContent('Укажите, откуда')
    expect(when).toHaveTextContent('Выберите дату и время')
    expect(others).toEqual([])
    expect(writes()).toEqual([])
  })

  // Without a zone departTz is undefined, and toEqual treats a missing key and an undefined one
  // alike, so the body may leave it out but may not put another zone in its place.
  test.each(['Asia/Vladivostok', undefined])(
    'a stored leg is saved only once it is read, and keeps its departure in %s and a number changed elsewhere',
    async departTz => {
      const stored = {
        ...{ kind: 'train', fromTitle: 'Москва', toTitle: 'Казань', reference: '002Й' },
        ...{ departAt: '2030-05-30T21:05:00.000Z', departTz, bookingUrl: null, bookingName: null, bookingMime: null },
      }
      const add = `POST /activities/${TRIP}/legs` as const
      const { leg } = await service.act<{ leg: TripLeg }>('masha', add, { ...stored, mine: true })
      // The first read fails, and the save button must be missing then: saving an unread form
      // would overwrite the stored leg with blanks.
      service.refuse('GET /activities/*/legs', { status: 404, times: 1 })
      await open(`/activity/${TRIP}/leg?legId=${leg.id}`)
      await toast('Не удалось открыть отрезок. Проверьте связь и попробуйте ещё раз.')
      expect(screen.queryByRole('button', { name: 'Сохранить' })).toBeNull()

      await press('Повторить')
      await type('Куда', ' Уфа ')
      const changed = { ...stored, reference: '004Й' }
      // Changes the number after the form was filled with '002Й'. The save has to send '004Й'
      // together with the edited town, trimmed from ' Уфа ' to 'Уфа', so that an old value does
      // not undo somebody else's change.
      await service.act('masha', `PATCH /activities/${TRIP}/legs/${leg.id}`, changed)
      await press('Сохранить')
      await waitFor(() => expect(writes().at(-1)?.body).toEqual({ ...changed, toTitle: 'Уфа' }))
    },
  )
})
