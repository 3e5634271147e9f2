import { render, screen, userEvent, waitFor } from '@testing-library/react-native'

import type { ActivityMember, PersonBasics } from '@/lib/records'
import { activityOf } from '@/test/activity'
import { meetingId, personId, useTestService } from '@/test/service'
import { seeToast, toasts } from '@/test/steps'

import { AttendanceList } from './AttendanceList'

const service = useTestService()

const person = (id: string): PersonBasics => ({ id, name: `Гость ${id}`, initials: 'Г', colorHex: '#101010' })
const activity = activityOf({
  id: meetingId('obed'),
  host: { ...person(personId('masha')), organizerLevel: 1 },
  people: [person('1'), person('2')],
})

const show = (attendees: ActivityMember[], query = '') =>
  render(<AttendanceList activity={activity} attendees={attendees} query={query} onQuery={() => {}} />)
const toggle = (name: string) => userEvent.press(screen.getByRole('switch', { name }))

const roster = async () =>
  (await service.act<{ members: ActivityMember[] }>('masha', `GET /activities/${activity.id}/members`)).members
const mark = (who: 'lena' | 'dima', attended: boolean) =>
  service.act('masha', `POST /activities/${activity.id}/attendance`, {
    entries: [{ userId: personId(who), attended }],
  })
async function absentAfterSaving(): Promise<string[]> {
  const before = toasts().length
  await userEvent.press(screen.getByRole('button', { name: 'Сохранить' }))
  await waitFor(() => expect(toasts()).toHaveLength(before + 1))
  return (await roster()).filter(({ attended }) => attended === false).map(({ id }) => id)
}

beforeEach(() => service.signInAs('masha'))

test('lays only what was changed here over the marks that another organiser has made meanwhile', async () => {
  show(await roster())
  await mark('lena', false)
  await toggle('Дмитрий Орлов: пришёл')
  expect((await absentAfterSaving()).sort()).toEqual([personId('dima'), personId('lena')].sort())
  expect(screen.getByRole('switch', { name: 'Дмитрий Орлов: не пришёл' })).toBeOnTheScreen()

  await mark('dima', true)
  expect(await absentAfterSaving()).toEqual([personId('lena')])
})

test('marks take no corrections on their way, and all of them after a failure', async () => {
  show(await roster())
  await toggle('Дмитрий Орлов: пришёл')
  const release = service.hold('POST /activities/*/attendance', { status: 503, times: 1 })
  const save = screen.getByRole('button', { name: 'Сохранить' })
  const lena = screen.getByRole('switch', { name: /^Елена/ })
  await userEvent.press(save)
  await userEvent.press(lena)
  expect(lena).toBeChecked()
  release()
  await seeToast('Не удалось сохранить')
  await userEvent.press(lena)
  expect((await absentAfterSaving()).sort()).toEqual([personId('dima'), personId('lena')].sort())
})

test('while the stored marks can’t be read, sends only those made here', async () => {
  service.refuse('GET /activities/*/members', { status: 503 })
  show([])
  await toggle('Гость 2: не пришёл')
  await userEvent.press(screen.getByRole('button', { name: 'Сохранить' }))
  await seeToast('Сохранено')
  expect(service.requests().at(-1)?.body).toEqual({ entries: [{ userId: '2', attended: true }] })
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
