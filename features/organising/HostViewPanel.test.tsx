/*
 * Plays a host's work on the panel against a test service: editing texts, reading the guest list
 * and seeing who has come. openPanel signs the host in, fetches the activity and renders the
 * panel; the tests then press and type, and look at the screen or at the requests the service has
 * recorded. Answers are held back or refused to bring about a certain order of events. A refusal
 * meant for the panel's first loading has to be set before openPanel.
 */
import { fireEvent, render, screen, userEvent, waitFor } from '@testing-library/react-native'

import type { Activity } from '@/lib/records'
import { Phone } from '@/test/Phone'
import { meetingId, type MeetingKey, useTestService } from '@/test/service'

import { HostViewPanel } from './HostViewPanel'

/**
 * Its hold keeps matching requests unanswered until the function it returns is called; its refuse
 * lets them fail.
 */
const service = useTestService()

/**
 * Returns the activity as the service gave it, so a test can compare the screen with its counts.
 * What the panel loads by itself may still be under way then, hence the findBy queries in the
 * tests.
 */
async function openPanel(host = 'masha', key: MeetingKey = 'kofe'): Promise<Activity> {
  await service.signInAs(host)
  const { activity } = await service.act<{ activity: Activity }>(host, `GET /activities/${meetingId(key)}`)
  render(<HostViewPanel activity={activity} now={Date.now()} />, { wrapper: Phone })
  return activity
}

const press = (name: string | RegExp) => userEvent.press(screen.getByRole('button', { name }))
/**
 * Looks the field up anew on each call, so it also finds the one in a sheet that was reopened.
 */
const field = () => screen.getByPlaceholderText('Коротко, своими словами')

test('a late answer leaves the sheet open that the host has come back to', async () => {
  await openPanel()
  const release = service.hold('PATCH /activities/*')
  await press(/^Зачем собираемся/)
  fireEvent.changeText(field(), 'Познакомиться')
  await press('Сохранить')
  // The closing element is hidden from accessibility, so the query has to ask for hidden elements
  // too.
  fireEvent.press(screen.getByLabelText('Закрыть', { includeHiddenElements: true }))
  await press(/^Зачем собираемся/)
  expect(screen.getByDisplayValue('Познакомиться', { includeHiddenElements: true })).toBeOnTheScreen()
  // The answer belongs to the first opening. The panel compares the object of that opening with
  // the current one, finds another and leaves the sheet alone.
  release()
  // The button is enabled again once the save has ended; typing earlier would meet a field that is
  // still locked.
  await waitFor(() => expect(screen.getByRole('button', { name: 'Сохранить' })).toBeEnabled())
  await userEvent.type(field(), '!')
  expect(field()).toHaveDisplayValue(/!$/)
})

test('a text takes no corrections while it is being saved, and all of them after a failure', async () => {
  await openPanel()
  // Only the first save fails, and only after release is called; the second one goes through.
  const release = service.hold('PATCH /activities/*', { status: 503, times: 1 })
  await press(/^Зачем собираемся/)
  const text = field()
  fireEvent.changeText(text, 'Познакомиться')
  await press('Сохранить')
  // Typed while the save is held, so this mark must not reach the text.
  await userEvent.type(text, '!')
  expect(text).toHaveDisplayValue('Познакомиться')
  release()
  await waitFor(() => expect(screen.getByRole('button', { name: 'Сохранить' })).toBeEnabled())

  await userEvent.type(text, '!')
  await press('Сохранить')
  await waitFor(() => expect(screen.queryByRole('button', { name: 'Сохранить' })).not.toBeOnTheScreen())
  // The failed save is recorded as well, so the last PATCH is the one that must carry the
  // corrected text.
  expect(service.requests().findLast(({ method }) => method === 'PATCH')?.body).toEqual({ purpose: 'Познакомиться!' })
})

test('rules that would lose a word are not saved before the host has shortened them', async () => {
  await openPanel()
  await press(/^Правила вечера/)
  const text = screen.getByPlaceholderText(/^По одному правилу/)
  // Four lines make four rules, one more than allowed.
  fireEvent.changeText(text, 'Без обуви\nБез спешки\nБез телефонов\nОрехи не приносим')
  await press('Сохранить')
  expect(screen.getByRole('alert')).toHaveTextContent('До трёх правил, каждое до 80 знаков')

  fireEvent.changeText(text, 'Без обуви\nБез спешки\nОрехи не приносим')
  await press('Сохранить')
  await waitFor(() => expect(screen.queryByRole('button', { name: 'Сохранить' })).not.toBeOnTheScreen())
  const sent = service.requests().filter(({ method }) => method === 'PATCH')
  // Comparing the whole list of saves also proves that the first press sent nothing.
  expect(sent.map(({ body }) => body)).toEqual([{ rules: ['Без обуви', 'Без спешки', 'Орехи не приносим'] }])
})

test('guests who could not be read are still counted, and can be asked for again', async () => {
  // Fails once, which lets the retry further down succeed.
  service.refuse('GET /activities/*/members', { status: 503, times: 1 })
  const { goingCount } = await openPanel()
  // The host is part of goingCount but is no guest: a count of 5 must read as 4.
  expect(await screen.findByText(/^Гостей\sзаписалось/)).toHaveTextContent(`Гостей записалось ${goingCount! - 1}`)
  expect(screen.queryByText(/^Пока никто не записался/)).toBeNull()
  await press('Повторить')
  await screen.findByText(/· подтвердили/)
})

test('whoever has come is not waited for, whether they had confirmed or not', async () => {
  await openPanel('anya', 'sad')
  // The status is part of each button's name, and only the guest who hasn't come is still waited
  // for.
  for (const guest of ['Мария, на месте', 'Ольга, на месте', 'Константин, ждём']) {
    expect(await screen.findByRole('button', { name: guest })).toBeOnTheScreen()
  }
})
