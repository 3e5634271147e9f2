import '@/test/flashList'

import { act, screen, waitFor } from '@testing-library/react-native'
import { Slot } from 'expo-router'

import { HOUR_MS } from '@/lib/durations'
import type { Activity, Notification } from '@/lib/records'
import { PendingProvider } from '@/shell/PendingPicks'
import { setAppState } from '@/test/comings'
import { hideKeyboard, showKeyboard } from '@/test/keyboard'
import { sendLive } from '@/test/liveSocket'
import { openApp } from '@/test/openApp'
import { meetingId, useTestService } from '@/test/service'
import { button, press } from '@/test/steps'

import { ActivityChatPane } from './ActivityChatPane'

const service = useTestService()

const Frame = () => (
  <PendingProvider>
    <Slot />
  </PendingProvider>
)
const open = (id: string) => openApp('/', { index: () => <ActivityChatPane id={id} /> }, Frame)

test('the chat follows its meeting: to another hour, and until it is deleted', async () => {
  const id = meetingId('uzhin')
  await service.signInAs('masha')
  const { activity } = await service.act<{ activity: Activity }>('masha', `GET /activities/${id}`)
  const change = async (call: 'PATCH' | 'DELETE', body?: object) => {
    await service.act(activity.host.id, `${call} /activities/${id}`, body)
    sendLive('notification.created', { notification: { data: { activityId: id } } as Notification })
  }
  open(id)
  await screen.findByLabelText('Поддерживаю хинкали')

  const startsAt = new Date(Date.parse(activity.startsAt) + 72 * 3_600_000)
  startsAt.setMinutes(17)
  await change('PATCH', { startsAt: startsAt.toISOString(), endsAt: null })
  expect(await screen.findByRole('heading', { name: /:17$/ })).toBeOnTheScreen()
  await change('DELETE')
  expect(await screen.findByText('Встреча закрыта или её больше нет')).toBeOnTheScreen()
})

test('a reminder tells of the hour that another organiser has just set', async () => {
  const id = meetingId('kofe')
  await service.signInAs('masha')
  open(id)
  await button('Напомнить')
  const startsAt = new Date(service.now() + 20 * 3_600_000)
  startsAt.setMinutes(17)
  await service.act('masha', `PATCH /activities/${id}`, { startsAt: startsAt.toISOString(), endsAt: null })
  await press('Напомнить')
  const text = expect.stringMatching(/^Напоминаю: встреча «.*» \S+ \d+:17\. Подтвердите/)
  await waitFor(() => expect(service.requests().at(-1)?.body).toMatchObject({ activityId: id, text }))
})

test('the wait for the meeting is counted anew after hours with a dark screen', async () => {
  await service.signInAs('masha')
  open(meetingId('kofe'))
  await screen.findByText('До встречи 6 ч 30 мин')
  const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 5 * HOUR_MS)
  act(() => setAppState('background'))
  act(() => setAppState('active'))
  expect(await screen.findByText('До встречи 1 ч 30 мин')).toBeOnTheScreen()
  clock.mockRestore()
})

test.each([
  ['kofe', 'Напомнить'],
  ['sad', 'Поделить счёт'],
] as const)('in «%s» the status and «%s» leave their room to the keyboard', async (key, action) => {
  await service.signInAs('masha')
  open(meetingId(key))
  const status = /^(До встречи|Идёт сейчас)/
  await screen.findByRole('button', { name: action })
  expect(screen.getByText(status)).toBeOnTheScreen()
  showKeyboard(260)
  expect(screen.queryByText(status)).toBeNull()
  expect(screen.queryByRole('button', { name: action })).toBeNull()
  hideKeyboard()
  expect(screen.getByRole('button', { name: action })).toBeOnTheScreen()
})
