import '@/test/flashList'

import { screen } from '@testing-library/react-native'
import { Slot } from 'expo-router'

import type { Activity, Notification } from '@/lib/records'
import { PendingProvider } from '@/shell/PendingPicks'
import { sendLive } from '@/test/liveSocket'
import { openApp } from '@/test/openApp'
import { meetingId, useTestService } from '@/test/service'

import { ActivityChatPane } from './ActivityChatPane'

const service = useTestService()

test('the chat follows its meeting: to another hour, and until it is deleted', async () => {
  const id = meetingId('uzhin')
  await service.signInAs('masha')
  const { activity } = await service.act<{ activity: Activity }>('masha', `GET /activities/${id}`)
  const change = async (call: 'PATCH' | 'DELETE', body?: object) => {
    await service.act(activity.host.id, `${call} /activities/${id}`, body)
    sendLive('notification.created', { notification: { data: { activityId: id } } as Notification })
  }
  const Frame = () => (
    <PendingProvider>
      <Slot />
    </PendingProvider>
  )
  openApp('/', { index: () => <ActivityChatPane id={id} /> }, Frame)
  await screen.findByLabelText('Поддерживаю хинкали')

  const startsAt = new Date(Date.parse(activity.startsAt) + 72 * 3_600_000)
  startsAt.setMinutes(17)
  await change('PATCH', { startsAt: startsAt.toISOString(), endsAt: null })
  expect(await screen.findByRole('heading', { name: /:17$/ })).toBeOnTheScreen()
  await change('DELETE')
  expect(await screen.findByText('Встреча закрыта или её больше нет')).toBeOnTheScreen()
})
