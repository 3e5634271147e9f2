import { render, screen, userEvent, waitFor } from '@testing-library/react-native'

import type { ActivityMember, PersonBasics } from '@/lib/records'
import { activityOf } from '@/test/activity'
import { meetingId, useTestService } from '@/test/service'

import { AttendanceList } from './AttendanceList'

const service = useTestService()

const person = (id: string): PersonBasics => ({ id, name: `Гость ${id}`, initials: 'Г', colorHex: '#101010' })
const activity = activityOf({ id: meetingId('obed'), people: [person('1'), person('2')] })

const show = (attendees: ActivityMember[], query = '') =>
  render(<AttendanceList activity={activity} attendees={attendees} query={query} onQuery={() => {}} />)
const toggle = (name: string) => userEvent.press(screen.getByRole('switch', { name }))

async function saved() {
  service.refuse('POST /activities/*/attendance', { status: 503, times: 1 })
  await userEvent.press(screen.getByRole('button', { name: 'Сохранить' }))
  await waitFor(() => expect(screen.getByRole('button', { name: 'Сохранить' })).toBeEnabled())
  return service.requests().map(({ body }) => body)
}

beforeEach(() => service.signInAs('masha'))

test('saves the stored marks again with those changed here', async () => {
  show([
    { ...person('1'), attended: true },
    { ...person('2'), attended: false, checkedIn: true },
    { ...person('3'), checkedIn: true },
    { ...person('host') },
  ])
  await toggle('Гость 1: пришёл')
  expect(await saved()).toEqual([
    {
      entries: [
        { userId: '1', attended: false },
        { userId: '2', attended: false },
        { userId: '3', attended: true },
        { userId: 'host', attended: true },
      ],
    },
  ])
})

test('until the stored marks are known, sends only those made here', async () => {
  show([])
  expect(await saved()).toEqual([])
  await toggle('Гость 2: не пришёл')
  expect(await saved()).toEqual([{ entries: [{ userId: '2', attended: true }] }])
})

test('shows a hundred people at a time', async () => {
  const crowd = Array.from({ length: 250 }, (_, index) => person(String(index)))
  show(crowd)
  expect(screen.getAllByRole('switch')).toHaveLength(100)
  await userEvent.press(screen.getByRole('button', { name: 'Показать ещё 100 (осталось 150)' }))
  expect(screen.getAllByRole('switch')).toHaveLength(200)
  expect(screen.getByText('Показать ещё 50 (осталось 50)')).toBeOnTheScreen()

  screen.rerender(<AttendanceList activity={activity} attendees={crowd} query=" ГОСТЬ 24" onQuery={() => {}} />)
  expect(screen.getAllByRole('switch')).toHaveLength(11)
})
