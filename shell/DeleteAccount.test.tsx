import '@/test/liveSocket'

import { fireEvent, screen, waitFor } from '@testing-library/react-native'

import { getToken } from '@/lib/client/token'
import { Blank, openApp } from '@/test/openApp'
import { useTestService } from '@/test/service'
import { press, seeToast } from '@/test/steps'

import { DeleteAccount } from './DeleteAccount'
import { deletionConsequences } from './deletion/consequences'
import { AuthGate } from './root/AuthGate'

const log: string[] = []
const service = useTestService({ log: line => log.push(line) })

const sentCode = () => /Code for .*: (\d+)/.exec(log.at(-1)!)![1]!
const typeCode = (code: string) => fireEvent.changeText(screen.getByLabelText('Код подтверждения'), code)

async function openScreen(): Promise<void> {
  await service.signInAs('masha')
  const screens = { 'delete-account': DeleteAccount, 'onboarding/index': Blank, login: Blank }
  openApp('/delete-account', screens, AuthGate)
}

test('deletes the account with the code from the letter, and signs the phone out', async () => {
  await openScreen()
  expect(await screen.findByText(/где вы организатор, будут отменены/)).toBeOnTheScreen()
  await press('Получить код на почту')
  expect(
    await screen.findByText('Мы отправили код на masha@example.com. Введите его, чтобы удалить аккаунт.'),
  ).toBeOnTheScreen()

  typeCode(' 123 ')
  expect(screen.getByRole('button', { name: 'Удалить аккаунт' })).toBeDisabled()
  typeCode('0000')
  await press('Удалить аккаунт')
  await seeToast('Код не подошёл. Проверьте код или запросите новый.')
  expect(screen.getByLabelText('Код подтверждения')).toHaveDisplayValue('0000')
  expect(await getToken()).not.toBeNull()

  typeCode(` ${sentCode()} `)
  await press('Удалить аккаунт')
  await waitFor(() => expect(screen).toHavePathname('/login'))
  expect(await getToken()).toBeNull()
  expect(() => service.tokenFor('masha@example.com')).toThrow()
})

test('a refused code signs nobody out, whatever the status', async () => {
  await openScreen()
  service.refuse('POST /me/deletion/request', { status: 401, times: 1 })
  await press('Получить код на почту')
  await seeToast('Не удалось отправить код. Попробуйте ещё раз.')
  await press('Получить код на почту')
  await screen.findByLabelText('Код подтверждения')
  typeCode('0000')
  service.refuse('DELETE /me', { status: 401 })
  await press('Удалить аккаунт')
  await seeToast('Код не подошёл. Проверьте код или запросите новый.')
  expect(await getToken()).not.toBeNull()
})

test('a lost answer keeps nobody with an account that is gone', async () => {
  await openScreen()
  await press('Получить код на почту')
  await screen.findByLabelText('Код подтверждения')
  typeCode(sentCode())
  service.refuse('DELETE /me', { cut: 'connection', times: 1 })
  await press('Удалить аккаунт')
  await seeToast('Не удалось удалить аккаунт. Проверьте связь и попробуйте ещё раз.')

  service.refuse('DELETE /me', { cut: 'answer', times: 1 })
  await press('Удалить аккаунт')
  await waitFor(() => expect(screen).toHavePathname('/login'))
  expect(await getToken()).toBeNull()
})

test('after a lost answer another press sends a code that can be entered', async () => {
  await openScreen()
  service.refuse('POST /me/deletion/request', { cut: 'answer', times: 1 })
  await press('Получить код на почту')
  await seeToast('Не удалось отправить код')
  await press('Получить код на почту')
  await screen.findByLabelText('Код подтверждения')
  typeCode(sentCode())
  await press('Удалить аккаунт')
  await waitFor(() => expect(screen).toHavePathname('/login'))
})

test('an account that was deleted elsewhere asks for no more codes', async () => {
  await openScreen()
  await service.act('masha', 'POST /me/deletion/request')
  await service.act('masha', 'DELETE /me', { code: sentCode() })
  await press('Получить код на почту')
  await waitFor(() => expect(screen).toHavePathname('/login'))
  expect(await getToken()).toBeNull()
})

test('each button shows its own work', async () => {
  await openScreen()
  await press('Получить код на почту')
  await screen.findByLabelText('Код подтверждения')
  typeCode('0000')
  const release = service.hold('POST /me/deletion/request')
  await press('Отправить код ещё раз')
  expect(screen.getByRole('button', { name: 'Отправить код ещё раз' })).toBeBusy()
  expect(screen.getByRole('button', { name: 'Удалить аккаунт' })).not.toBeBusy()
  expect(screen.getByRole('button', { name: 'Удалить аккаунт' })).toBeDisabled()
  release()
  await waitFor(() => expect(screen.getByRole('button', { name: 'Удалить аккаунт' })).toBeEnabled())
})

test('stays on the first step when no code could be sent', async () => {
  await openScreen()
  service.refuse('POST /me/deletion/request', { status: 429 })
  await press('Получить код на почту')
  await seeToast('Не удалось отправить код. Попробуйте ещё раз.')
  expect(screen.getByRole('heading', { name: 'Что произойдёт' })).toBeOnTheScreen()
})

test.each([
  [1, '1 предстоящая встреча, где вы организатор, будет отменена.'],
  [22, '22 предстоящие встречи, где вы организатор, будут отменены.'],
  [111, '111 предстоящих встреч, где вы организатор, будут отменены.'],
])('warns of %d meetings that would be cancelled', (hostedUpcoming, text) => {
  expect(deletionConsequences({ hostedUpcoming })).toContainEqual({ text, danger: true })
})

test('names only what there is to lose', () => {
  expect(deletionConsequences({ hostedUpcoming: 0, openBills: 0 })).toEqual(deletionConsequences())
  expect(deletionConsequences({ tracks: 2 })).toContainEqual({
    text: 'Геоточки поездок (0) и сохранённые треки (2) будут стёрты — и из базы, и из хранилища.',
  })
})
