/*
 * Checks how attendance marks travel between the list and the test service: what a save sends,
 * what it leaves untouched, and what survives a failed request. The tests render the list for a
 * meeting hosted by masha, press its switches and the save button, and look at the requests or
 * read the members back from the service. Two of them refuse the members request, so the list has
 * only the activity's own people to show.
 */
import { render, screen, userEvent, waitFor } from '@testing-library/react-native'

import type { Activity, ActivityMember, PersonBasics } from '@/lib/records'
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

const list = (of: Activity, query = '') => <AttendanceList activity={of} query={query} onQuery={() => {}} />
async function show(): Promise<void> {
  render(list(activity))
  await screen.findByRole('switch', { name: /^Елена/ })
}
/**
 * The name carries the current answer, so a toggle also proves what the switch said before the
 * press.
 */
const toggle = (name: string) => userEvent.press(screen.getByRole('switch', { name }))

const roster = async () =>
  (await service.act<{ members: ActivityMember[] }>('masha', `GET /activities/${activity.id}/members`)).members
const mark = (who: 'lena' | 'dima', attended: boolean) =>
  service.act('masha', `POST /activities/${activity.id}/attendance`, {
    entries: [{ userId: personId(who), attended }],
  })
/**
 * Counts the toasts first, since one from an earlier save may still be listed, and reads the
 * roster only after one more has come. Members without a stored answer are not taken for absent.
 */
async function absentAfterSaving(): Promise<string[]> {
  const before = toasts().length
  await userEvent.press(screen.getByRole('button', { name: 'Сохранить' }))
  await waitFor(() => expect(toasts()).toHaveLength(before + 1))
  return (await roster()).filter(({ attended }) => attended === false).map(({ id }) => id)
}

beforeEach(() => service.signInAs('masha'))

test('leaves alone what another organiser had marked, and keeps what was saved here when more is', async () => {
  await mark('lena', false)
  await show()
  // Changes the stored mark behind the open list, which still holds the old "no" for lena. A save
  // of the whole list would write that back, so it must carry only the change to dima.
  await mark('lena', true)
  await toggle('Дмитрий Орлов: да')
  expect(await absentAfterSaving()).toEqual([personId('dima')])

  await toggle('Юлия Костина: да')
  expect((await absentAfterSaving()).sort()).toEqual([personId('dima'), personId('yulia')].sort())
})

test('marks take no corrections on their way, and all of them after a failure', async () => {
  await show()
  await toggle('Дмитрий Орлов: да')
  const release = service.hold('POST /activities/*/attendance', { status: 503, times: 1 })
  const save = screen.getByRole('button', { name: 'Сохранить' })
  const lena = screen.getByRole('switch', { name: /^Елена/ })
  await userEvent.press(save)
  // The request is still held, so this press must do nothing. After the 503 the same press works,
  // and the unsaved mark for dima is still there to go with it.
  await userEvent.press(lena)
  expect(lena).toBeChecked()
  release()
  await seeToast('Не удалось сохранить')
  await userEvent.press(lena)
  expect((await absentAfterSaving()).sort()).toEqual([personId('dima'), personId('lena')].sort())
})

test('while the stored marks can’t be read, sends only those made here, and without any says so', async () => {
  service.refuse('GET /activities/*/members', { status: 403 })
  render(list(activity))
  await userEvent.press(screen.getByRole('button', { name: 'Сохранить' }))
  await seeToast('Не удалось сохранить')
  await toggle('Гость 2: нет')
  await userEvent.press(screen.getByRole('button', { name: 'Сохранить' }))
  await seeToast('Сохранено')
  expect(service.requests().at(-1)?.body).toEqual({ entries: [{ userId: '2', attended: true }] })
})

test('shows a hundred people at a time', async () => {
  service.refuse('GET /activities/*/members', { status: 403 })
  const crowd = { ...activity, people: Array.from({ length: 250 }, (_, index) => person(String(index))) }
  render(list(crowd))
  expect(screen.getAllByRole('switch')).toHaveLength(100)
  await userEvent.press(screen.getByRole('button', { name: 'Показать ещё 100 (осталось 150)' }))
  expect(screen.getAllByRole('switch')).toHaveLength(200)
  expect(screen.getByText('Показать ещё 50 (осталось 50)')).toBeOnTheScreen()

  // Trimmed and folded, the query matches Гость 24 and Гость 240 to 249, which makes 11.
  screen.rerender(list(crowd, ' ГОСТЬ 24'))
  expect(screen.getAllByRole('switch')).toHaveLength(11)
})
