/*
 * Mounts the meeting's chat pane in a test app over a test service, and checks what surrounds the
 * messages as the meeting changes, begins, ends or is deleted. The tests move the service's clock,
 * send the app to the background and back, raise the keyboard and edit the meeting as somebody
 * else. What they wait for is the text on the screen, since the pane loads its meeting and roster
 * asynchronously.
 */
import '@/test/flashList'

import { act, screen, waitFor } from '@testing-library/react-native'
import { Dimensions } from 'react-native'

import { HOUR_MS, MINUTE_MS } from '@/lib/durations'
import type { Activity, Notification } from '@/lib/records'
import { setAppState } from '@/test/comings'
import { hideKeyboard, showKeyboard } from '@/test/keyboard'
import { sendLive } from '@/test/liveSocket'
import { openApp } from '@/test/openApp'
import { meetingId, useTestService } from '@/test/service'
import { button, press } from '@/test/steps'

import { ActivityChatPane } from './ActivityChatPane'

const service = useTestService()

const open = (id: string) => openApp('/', { index: () => <ActivityChatPane id={id} /> })

test('the chat follows its meeting: to another hour, and until it is deleted', async () => {
  const id = meetingId('uzhin')
  await service.signInAs('masha')
  const { activity } = await service.act<{ activity: Activity }>('masha', `GET /activities/${id}`)
  // Acts as the host, whoever that is, and sends the live event last: a reload that it sets off
  // must find the change already made.
  const change = async (call: 'PATCH' | 'DELETE', body?: object) => {
    await service.act(activity.host.id, `${call} /activities/${id}`, body)
    sendLive('notification.created', { notification: { data: { activityId: id } } as Notification })
  }
  open(id)
  await screen.findByLabelText(/: Поддерживаю хинкали$/)

  const startsAt = new Date(Date.parse(activity.startsAt) + 72 * 3_600_000)
  // The heading is matched by these minutes alone, so the test does not depend on how the day and
  // hour are written.
  startsAt.setMinutes(17)
  await change('PATCH', { startsAt: startsAt.toISOString(), endsAt: null })
  expect(await screen.findByRole('heading', { name: /:17$/ })).toBeOnTheScreen()
  // The pane still holds the meeting that it loaded before, so this also checks that the news of
  // its end wins over the older copy.
  await change('DELETE')
  expect(await screen.findByText('Встреча закрыта или её больше нет')).toBeOnTheScreen()
})

test('whoever comes back to the chat reads how to find the meeting by now', async () => {
  const id = meetingId('kofe')
  await service.signInAs('masha')
  // This meeting begins 6 h 30 min after the service's starting time, so half an hour is left.
  service.moveClock(6 * HOUR_MS)
  open(id)
  await screen.findByText(/^До встречи/)
  act(() => setAppState('background'))
  // Edited while the app is in the background and without a live event: the return itself has to
  // bring the new text.
  await service.act('masha', `PATCH /activities/${id}`, { howToFind: 'У фонтана' })
  act(() => setAppState('active'))
  expect(await screen.findByText(/У фонтана/)).toBeOnTheScreen()
})

test.each([
  ['vchera', 'Встреча закончилась · нас было 7'],
  ['kofe', 'Встреча закончилась'],
] as const)('after «%s» only those who came are counted: %s', async (key, line) => {
  await service.signInAs('masha')
  service.moveClock(24 * HOUR_MS)
  open(meetingId(key))
  await screen.findByText(line)
})

test('a stranger is offered no bill beneath a chat that is closed to them', async () => {
  await service.signInAs('vadim')
  open(meetingId('sad'))
  await screen.findByText('Чат недоступен')
  // Proves that the meeting has loaded and is running, when a bill would be offered to its
  // members. Before that, the missing button would mean nothing.
  await screen.findByText(/^Идёт сейчас/)
  expect(screen.queryByText('Поделить счёт')).toBeNull()
})

test('a reminder tells of the hour that another organiser has just set', async () => {
  const id = meetingId('kofe')
  await service.signInAs('masha')
  open(id)
  // Waits until the pane has loaded the old hour; a patch before that would leave nothing outdated
  // to test.
  await button('Напомнить')
  const startsAt = new Date(service.now() + 20 * 3_600_000)
  startsAt.setMinutes(17)
  await service.act('masha', `PATCH /activities/${id}`, { startsAt: startsAt.toISOString(), endsAt: null })
  // No live event has told the pane of the patch, so the new hour in the text has to be fetched
  // for the press.
  await press('Напомнить')
  const text = expect.stringMatching(/^Напоминаю: встреча «.*» \S+ \d+ \S+ · \d+:17\. Подтвердите/)
  await waitFor(() => expect(service.requests().at(-1)?.body).toMatchObject({ activityId: id, text }))
})

test('the wait for the meeting is counted anew after hours with a dark screen, and then minute by minute', async () => {
  await service.signInAs('masha')
  open(meetingId('kofe'))
  await screen.findByText('До встречи 6 ч 30 мин')
  // Five hours pass at once without a single timer firing, as on a sleeping phone: 6 h 30 min less
  // 5 h leaves 1 h 30 min.
  const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 5 * HOUR_MS)
  act(() => setAppState('background'))
  act(() => setAppState('active'))
  expect(await screen.findByText('До встречи 1 ч 30 мин')).toBeOnTheScreen()
  clock.mockRestore()

  // With advanceTimers the fake clock also runs along with real time, or the awaited searches
  // below could hang.
  jest.useFakeTimers({ advanceTimers: true })
  act(() => setAppState('background'))
  act(() => setAppState('active'))
  await screen.findByText('До встречи 6 ч 30 мин')
  // Long enough for one whole minute to pass and too short for two, so the wait drops from 30 to
  // 29 minutes.
  await act(() => jest.advanceTimersByTimeAsync(1.5 * MINUTE_MS))
  expect(screen.getByText('До встречи 6 ч 29 мин')).toBeOnTheScreen()
})

test.each([
  ['kofe', 'Напомнить'],
  ['sad', 'Поделить счёт'],
] as const)(
  'in «%s» the status and «%s» stay above the keyboard, and leave a low screen to the messages',
  async (key, action) => {
    await service.signInAs('masha')
    Dimensions.set({ window: { width: 360, height: 800, scale: 1, fontScale: 1 } })
    open(meetingId(key))
    const status = /^(До встречи|Идёт сейчас)/
    const shown = () => [screen.queryByText(status), screen.queryByRole('button', { name: action })].map(Boolean)
    await screen.findByRole('button', { name: action })
    // Of 800 points the keyboard leaves 530 before the top inset, above the limit of 450. Of 640
    // it leaves 370, below the limit, so both things must go.
    showKeyboard(270)
    expect(shown()).toEqual([true, true])
    act(() => Dimensions.set({ window: { width: 360, height: 640, scale: 1, fontScale: 1 } }))
    expect(shown()).toEqual([false, false])
    // The window is still the low one: without a keyboard its height does not matter.
    hideKeyboard()
    expect(shown()).toEqual([true, true])
  },
)
