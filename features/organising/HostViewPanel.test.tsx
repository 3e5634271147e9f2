import { fireEvent, render, screen, userEvent, waitFor } from '@testing-library/react-native'

import type { Activity } from '@/lib/records'
import { Phone } from '@/test/Phone'
import { meetingId, useTestService } from '@/test/service'

import { HostViewPanel } from './HostViewPanel'

const service = useTestService()

test('a late answer leaves the sheet open that the host has turned to', async () => {
  await service.signInAs('masha')
  const { activity } = await service.act<{ activity: Activity }>('masha', `GET /activities/${meetingId('kofe')}`)
  render(<HostViewPanel activity={activity} now={Date.now()} />, { wrapper: Phone })
  const rosterLoads = () => service.requests().filter(({ path }) => path.endsWith('/members')).length
  const open = (name: RegExp) => userEvent.press(screen.getByRole('button', { name }))

  const release = service.hold('PATCH /activities/*')
  await open(/^Зачем собираемся/)
  fireEvent.changeText(screen.getByPlaceholderText('Коротко, своими словами'), 'Познакомиться')
  await userEvent.press(screen.getByRole('button', { name: 'Сохранить' }))
  fireEvent.press(screen.getByLabelText('Закрыть', { includeHiddenElements: true }))
  await open(/^Правила вечера/)
  release()
  // The guests are read again once the change is through.
  await waitFor(() => expect(rosterLoads()).toBe(2))
  expect(screen.getByPlaceholderText(/^По одному правилу/)).toBeOnTheScreen()
})

test('guests who could not be read are still counted, and can be asked for again', async () => {
  await service.signInAs('masha')
  const { activity } = await service.act<{ activity: Activity }>('masha', `GET /activities/${meetingId('kofe')}`)
  service.refuse('GET /activities/*/members', { status: 503, times: 1 })
  render(<HostViewPanel activity={activity} now={Date.now()} />, { wrapper: Phone })
  expect(await screen.findByText(/^Гостей\sзаписалось/)).toHaveTextContent(
    `Гостей записалось ${activity.goingCount! - 1}`,
  )
  expect(screen.queryByText(/^Пока никто не записался/)).toBeNull()
  await userEvent.press(screen.getByRole('button', { name: 'Повторить' }))
  await screen.findByText(/· подтвердили/)
})
