/*
 * Runs the promises screen against a test service and judges it by its section headings, the
 * buttons on offer and the toasts. A test writes promises as one member, opens the screen as
 * another or the same one, and presses buttons. Order matters: what is written before the screen
 * opens belongs to its first load, while a change made after a heading has appeared leaves the
 * screen with an outdated list, which several cases rely on.
 */
import { act, screen, waitFor } from '@testing-library/react-native'
import { Alert, ToastAndroid } from 'react-native'

import type { MeetingPromise } from '@/lib/records'
import { setAppState } from '@/test/comings'
import { openApp } from '@/test/openApp'
import { meetingId, personId, useTestService } from '@/test/service'
import { press, pressLast } from '@/test/steps'

import { PromisesScreen } from './PromisesScreen'

const service = useTestService()

/**
 * Signs in first, because the screen asks for the signed-in user's promises as soon as it mounts.
 */
const open = async (who: string) => {
  await service.signInAs(who)
  openApp('/', { index: PromisesScreen })
}
/**
 * The result follows the order of this list, not that of the screen. The query throws when a label
 * matches twice, so it suits a screen with at most one open card.
 */
const offered = () =>
  ['Выполнено', 'Такого обещания не было', 'Убрать запись'].filter(name => screen.queryByLabelText(name))

/** Dima has no promises but those of a test. */
const write = (who: string, direction: string, ...others: Parameters<typeof personId>[0][]) =>
  service.act<{ promises: MeetingPromise[] }>(who, `POST /activities/${meetingId('obed')}/promises`, {
    direction,
    userIds: others.map(personId),
    text: 'Трек',
  })

// The direction is the writer's: what lena writes as given to dima stands under «Вам обещали» on
// his screen. He may remove what he wrote himself, and may deny a promise only where somebody else
// wrote that he made it.
test.each([
  ['dima', 'given', 'Вы обещали', ['Выполнено', 'Убрать запись']],
  ['dima', 'received', 'Вам обещали', ['Выполнено', 'Убрать запись']],
  ['lena', 'given', 'Вам обещали', ['Выполнено']],
  ['lena', 'received', 'Вы обещали', ['Выполнено', 'Такого обещания не было']],
])('what %s wrote down as %s stands under «%s»', async (who, direction, section, actions) => {
  await write(who, direction, who === 'dima' ? 'lena' : 'dima')
  await open('dima')
  await screen.findByRole('heading', { name: section })
  expect(offered()).toEqual(actions)
})

test('what somebody has promised meanwhile is there when the user comes back', async () => {
  await open('dima')
  // The first load has to go out before lena writes. Otherwise it could bring her promise itself,
  // and the test would pass without any reload on return.
  await waitFor(() => expect(service.requests().some(({ path }) => path === '/me/promises')).toBe(true))
  await write('lena', 'given', 'dima')
  act(() => setAppState('background'))
  act(() => setAppState('active'))
  await screen.findByRole('heading', { name: 'Вам обещали' })
})

test('«Выполнено» changes only what is still open, and one refusal declines the whole', async () => {
  // One write for three people makes one card with a single «Выполнено». Lena's part is declined
  // before the press, so the press has two left to close, and the closed card still reads
  // «Отклонено».
  const { promises } = await write('dima', 'received', 'lena', 'yulia', 'grisha')
  await service.act('lena', `PATCH /promises/${promises[0]?.id}`, { status: 'declined' })
  await open('dima')
  await press('Выполнено')
  await screen.findByRole('heading', { name: 'Закрытые' })
  expect(screen.getByText('Отклонено')).toBeOnTheScreen()
  expect(offered()).toEqual([])
})

test('one that the other side has closed meanwhile neither complains nor holds up the rest', async () => {
  const { promises } = await write('dima', 'given', 'lena', 'yulia')
  await open('dima')
  // Waiting for the heading makes sure the screen has loaded both promises as open before lena
  // closes hers; the press then meets one that is already done.
  await screen.findByRole('heading', { name: 'Вы обещали' })
  await service.act('lena', `PATCH /promises/${promises[0]?.id}`, { status: 'done' })
  await press('Выполнено')
  await screen.findByRole('heading', { name: 'Закрытые' })
  expect(ToastAndroid.show).not.toHaveBeenCalled()
})

test('one whose answer was lost is closed; unless that can’t be found out, its row doesn’t move', async () => {
  await write('dima', 'given', 'lena')
  // A second write rather than a second name in the first makes two cards, so one stays open for
  // the second half of the test.
  await write('dima', 'given', 'yulia')
  await open('dima')
  await screen.findByRole('heading', { name: 'Вы обещали' })
  service.refuse('PATCH /promises/*', { cut: 'answer', times: 2 })
  await pressLast('Выполнено')
  await screen.findByRole('heading', { name: 'Закрытые' })
  expect(ToastAndroid.show).not.toHaveBeenCalled()

  // Now the list can't be read back either, so the outcome stays unknown: the button becomes
  // enabled again and a toast reports the failure.
  service.refuse('GET /me/promises', { status: 503, times: 1 })
  await press('Выполнено')
  await waitFor(() => expect(screen.getByRole('button', { name: 'Выполнено' })).toBeEnabled())
  expect(ToastAndroid.show).toHaveBeenCalledWith(expect.stringContaining('Не получилось'), expect.anything())
})

test('a removal that fails in part says so and shows what is left', async () => {
  // Answers the confirmation at once by pressing the last button of the alert, so that one has to
  // be the removing one.
  jest.spyOn(Alert, 'alert').mockImplementation((_title, _message, buttons) => buttons?.at(-1)?.onPress?.())
  await write('dima', 'given', 'lena', 'yulia')
  service.refuse('DELETE /promises/*', { status: 429, times: 1 })
  await open('dima')
  await press('Убрать запись')
  // A title without a comma names one person: of the two promises one is gone. The pattern leaves
  // open which of them met the 429.
  await screen.findByText(/^Вы → [^,]+$/)
  expect(ToastAndroid.show).toHaveBeenCalledWith(expect.stringContaining('Не удалось убрать запись'), expect.anything())

  await press('Убрать запись')
  await screen.findByText('Пока ничего')
})

test('one that is gone already is removed without a complaint', async () => {
  jest.spyOn(Alert, 'alert').mockImplementation((_title, _message, buttons) => buttons?.at(-1)?.onPress?.())
  const { promises } = await write('dima', 'given', 'lena')
  await open('dima')
  // The row must be on screen before the record is deleted behind its back, or there would be no
  // button left to press.
  await screen.findByRole('heading', { name: 'Вы обещали' })
  await service.act('dima', `DELETE /promises/${promises[0]?.id}`)
  await press('Убрать запись')
  await screen.findByText('Пока ничего')
  expect(ToastAndroid.show).not.toHaveBeenCalled()
})

test('a failed load is not taken for an empty list', async () => {
  service.refuse('GET /me/promises', { status: 400, times: 1 })
  await open('masha')
  await screen.findByText('Не удалось загрузить обещания')
  // The count of open promises must be absent too, since a zero would pass the failure off as an
  // empty list.
  expect(screen.queryByText(/^Открытых/)).toBeNull()
  await press('Повторить')
  await waitFor(() => expect(screen.getByText('Записал(а) Илья')).toBeOnTheScreen())
})
