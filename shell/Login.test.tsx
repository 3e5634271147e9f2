/*
 * Drives the sign-in screen against a test service: each test opens the login route, types into
 * the fields, presses buttons by their labels and checks the path or the texts that follow. The
 * codes are read back from the service's log lines, collected in one shared array, so a code has
 * to be requested before a test can type it. Failures are staged by refusing, cutting off or
 * holding a named request, and the service's request list shows what was really sent.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native'
import { router } from 'expo-router'
import { AppState, BackHandler } from 'react-native'

import { delay } from '@/lib/async/waiting'
import { Blank, openApp } from '@/test/openApp'
import { useTestService } from '@/test/service'
import { press } from '@/test/steps'

import { Login } from './Login'

/**
 * Nothing here empties it, so whoever reads it must look at the last line only.
 */
const log: string[] = []
const service = useTestService({ log: line => log.push(line) })

const openLogin = (query = '') =>
  openApp(`/login${query}`, { login: Login, feed: Blank, 'onboarding/index': Blank, 'onboarding/resume': Blank })

const emailField = () => screen.getByLabelText('Email')
const codeField = () => screen.getByLabelText('Код из письма, шесть цифр')
const typeCode = (code: string) => fireEvent.changeText(codeField(), code)
/**
 * The newest log line must be the one with a code: on any other the match is null and the index
 * throws, which stops the test instead of yielding a wrong code.
 */
const sentCode = () => /Code for .*: (\d+)/.exec(log.at(-1)!)![1]!
/**
 * Differs from the sent code whatever that is: a sent 482913 gives 000000, a sent 000000 gives
 * 111111.
 */
const wrongCode = () => (sentCode() === '000000' ? '111111' : '000000')
const checks = () => service.requests().filter(({ path }) => path === '/auth/verify-otp')

/**
 * Returns only once the heading of the code step shows, so callers may use `codeField` and
 * `sentCode` straight away. The screen must stand on the address step when it is called.
 */
async function askForCode(email: string): Promise<void> {
  fireEvent.changeText(emailField(), email)
  await press('Получить код')
  await screen.findByRole('heading', { name: 'Введите код' })
}

test.each([
  ['a known user', 'masha@example.com', '/feed'],
  ['one who has not finished the first steps', 'roma@example.com', '/onboarding/resume'],
])('the sixth digit signs in %s', async (_who, email, arrival) => {
  openLogin()
  await askForCode(email)
  // No button is pressed after this: the typed digits alone have to start the check.
  typeCode(sentCode())
  await waitFor(() => expect(screen).toHavePathname(arrival))
})

// The second column holds functions, because no code exists yet when the table is built. The
// expired case types the right code with the service's clock ten minutes ahead, 10 * 60_000 =
// 600,000 ms.
test.each([
  ['a wrong code', wrongCode, 0],
  ['an expired code', sentCode, 10 * 60_000],
])('refuses %s and sends a new one', async (_name, code, passedMs) => {
  openLogin()
  await askForCode('masha@example.com')
  service.setClock(Date.now() + passedMs)
  typeCode(code())
  expect(await screen.findByText('Неверный или истёкший код')).toBeOnTheScreen()
  // After a refusal the countdown for another code must be gone, as the button for a new code
  // takes its place.
  expect(screen.queryByText(/Прислать снова/)).toBeNull()

  await press('Прислать новый код')
  // The emptied field is the sign that the resend went through; before that, `sentCode` could
  // still return the old digits.
  await waitFor(() => expect(codeField()).toHaveDisplayValue(''))
  typeCode(sentCode())
  await waitFor(() => expect(screen).toHavePathname('/feed'))
})

test('a check without an answer may have used up the code: another press leads to a new one', async () => {
  openLogin()
  await askForCode('masha@example.com')
  // The service handles this one check but its answer is lost, so the screen sees a failure while
  // the code may be spent.
  service.refuse('POST /auth/verify-otp', { cut: 'answer', times: 1 })
  typeCode(sentCode())
  expect(await screen.findByText('Не удалось войти. Попробуйте ещё раз.')).toBeOnTheScreen()
  // Repeats the same digits. The service refuses them now, and that refusal is what swaps this
  // button for the one pressed next.
  await press('Войти')
  await press('Прислать новый код')
  await waitFor(() => expect(codeField()).toHaveDisplayValue(''))
  typeCode(sentCode())
  await waitFor(() => expect(screen).toHavePathname('/feed'))
})

test('a refused code is no fault of the address', async () => {
  openLogin()
  await askForCode('masha@example.com')
  typeCode(wrongCode())
  await screen.findByText('Неверный или истёкший код')
  await press('Назад')
  expect(emailField()).toHaveDisplayValue('masha@example.com')
  expect(screen.queryByText('Неверный или истёкший код')).toBeNull()
})

test('a refusal that comes after the way back stays away from the address', async () => {
  openLogin()
  await askForCode('masha@example.com')
  // Keeps the refusal back until the address step is showing again.
  const release = service.hold('POST /auth/verify-otp')
  typeCode(wrongCode())
  await press('Назад')
  release()
  // The button is enabled again only when the check has ended. Without this wait the next line
  // could pass simply because the refusal had not arrived yet.
  await waitFor(() => expect(screen.getByRole('button', { name: 'Получить код' })).toBeEnabled())
  expect(screen.queryByText('Неверный или истёкший код')).toBeNull()
})

test('typing takes the refusal back', async () => {
  openLogin()
  await askForCode('masha@example.com')
  typeCode(wrongCode())
  await screen.findByText('Неверный или истёкший код')
  // Five digits are too few to start a check, so the refusal can only vanish because of the typing
  // itself.
  typeCode('00000')
  expect(screen.queryByText('Неверный или истёкший код')).toBeNull()
  expect(screen.queryByRole('button', { name: 'Прислать новый код' })).toBeNull()
})

test('asks a newcomer for a name and sends it with the same code', async () => {
  openLogin()
  await askForCode('new@example.com')
  typeCode(sentCode())
  const name = await screen.findByLabelText('Ваше имя')
  expect(screen.getByRole('button', { name: 'Войти' })).toBeDisabled()

  // The full code is typed again while the name is missing. It must not start another check:
  // `checks` stays at the one that brought up the name field.
  typeCode(sentCode())
  fireEvent.changeText(name, '  ')
  expect(screen.getByRole('button', { name: 'Войти' })).toBeDisabled()
  expect(checks()).toHaveLength(1)

  // One character over the limit of 80 that the message names.
  fireEvent.changeText(name, 'Я'.repeat(81))
  await press('Войти')
  expect(await screen.findByText('Слишком длинный текст: можно не больше 80 знаков')).toBeOnTheScreen()

  fireEvent.changeText(name, ' Новичок ')
  await press('Войти')
  await waitFor(() => expect(screen).toHavePathname('/onboarding/resume'))
  // The name goes out without its outer blanks, and with the code that was already checked once
  // without a name: that first check did not use it up.
  expect(checks().at(-1)!.body).toEqual({ email: 'new@example.com', code: sentCode(), name: 'Новичок' })
})

test('offers another code after 45 seconds', async () => {
  const sentAt = Date.now()
  // Fixes only what `Date.now` returns. Timers keep running, so the countdown can notice each time
  // the test moves the clock.
  const clock = jest.spyOn(Date, 'now').mockReturnValue(sentAt)
  openLogin()
  await askForCode('masha@example.com')
  expect(screen.getByText('Прислать снова · 0:45')).toBeOnTheScreen()
  // 45 - 36.5 leaves 8.5 seconds, which the countdown rounds up to 0:09.
  clock.mockReturnValue(sentAt + 36_500)
  expect(await screen.findByText('Прислать снова · 0:09')).toBeOnTheScreen()
  clock.mockReturnValue(sentAt + 45_000)
  await screen.findByRole('button', { name: 'Прислать снова' })
  await press('Прислать снова')
  // The new code starts the countdown again from the mocked time, so the full 45 seconds show.
  expect(await screen.findByText('Прислать снова · 0:45')).toBeOnTheScreen()
  clock.mockRestore()
})

test.each([
  ['too many codes', { status: 429, code: 'RATE_LIMITED' }, 'Слишком часто. Попробуйте позже.'],
  ['no connection', { cut: 'connection' }, 'Не удалось отправить код. Проверьте почту и сеть.'],
] as const)('tells why no code was sent: %s', async (_name, trouble, text) => {
  openLogin()
  service.refuse('POST /auth/request-otp', trouble)
  fireEvent.changeText(emailField(), 'masha@example.com')
  await press('Получить код')
  expect(await screen.findByText(text)).toBeOnTheScreen()
  expect(emailField()).toHaveDisplayValue('masha@example.com')
})

// Being refused a new code must not lock out someone who already has one. The stages try the same
// address, a wrong code, an address that got no code, and the first address in another spelling.
test('the code that lies in the mail can be entered where no other one is sent yet', async () => {
  const tooSoon = 'Слишком часто. Попробуйте позже.'
  openLogin()
  await askForCode('new@example.com')
  typeCode(sentCode())
  await screen.findByLabelText('Ваше имя')
  await press('Назад')

  // Has no `times`, so it goes on refusing the later requests in this test as well.
  service.refuse('POST /auth/request-otp', { status: 429, code: 'RATE_LIMITED' })
  await press('Получить код')
  await screen.findByText('Новый код пока не отправить. Введите прежний или попробуйте позже.')
  expect(codeField()).toHaveDisplayValue('')
  typeCode(wrongCode())
  await press('Прислать новый код')
  await screen.findByText(tooSoon)

  await press('Изменить почту')
  // No code was ever sent to this address, so the screen stays on the address step with the plain
  // message.
  fireEvent.changeText(emailField(), 'masha@example.com')
  await press('Получить код')
  await screen.findByText(tooSoon)

  // The capital letter and the trailing blank must not make it another address: the code step
  // opens although sending is still refused.
  fireEvent.changeText(emailField(), 'New@example.com ')
  await press('Получить код')
  await waitFor(() => expect(codeField()).toHaveDisplayValue(''))
  typeCode(sentCode())
  await screen.findByLabelText('Ваше имя')
})

test('after a lost answer another press sends a code that can be entered', async () => {
  openLogin()
  // The code is sent but the screen never learns of it, so it shows an alert and stays on the
  // address step.
  service.refuse('POST /auth/request-otp', { cut: 'answer', times: 1 })
  fireEvent.changeText(emailField(), 'masha@example.com')
  await press('Получить код')
  await screen.findByRole('alert')
  await askForCode('masha@example.com')
  expect(screen.queryByRole('alert')).toBeNull()
  typeCode(sentCode())
  await waitFor(() => expect(screen).toHavePathname('/feed'))
})

test('says nothing about a request that ended because the app went away', async () => {
  openLogin()
  service.refuse('POST /auth/request-otp', { cut: 'connection' })
  // Has to be in place before the press: a connection cut while the app is in the background must
  // not be reported.
  const state = jest.replaceProperty(AppState, 'currentState', 'background')
  fireEvent.changeText(emailField(), 'masha@example.com')
  await press('Получить код')
  // Waits for the request to end, as an alert missing before that would prove nothing.
  await waitFor(() => expect(screen.getByRole('button', { name: 'Получить код' })).toBeEnabled())
  expect(screen.queryByRole('alert')).toBeNull()
  state.restore()
})

test('the code belongs to the address it was asked for, whatever was typed meanwhile', async () => {
  openLogin()
  // Leaves time to change the address while the request for the first one is under way.
  const release = service.hold('POST /auth/request-otp')
  fireEvent.changeText(emailField(), 'masha@example.com')
  await press('Получить код')
  fireEvent.changeText(emailField(), 'katya@example.com')
  release()
  expect(await screen.findByText('masha@example.com')).toBeOnTheScreen()
  typeCode(sentCode())
  await waitFor(() => expect(screen).toHavePathname('/feed'))
})

describe('a sign-in link', () => {
  // The address is encoded, so that a lone blank survives in the query as %20. The zero delay
  // inside `act` lets pending timers and the updates they cause finish before the first check.
  const openLink = async (email: string, code: string) => {
    openLogin(`?email=${encodeURIComponent(email)}&code=${code}`)
    await act(() => delay(0))
  }

  test('fills both fields and waits to be confirmed', async () => {
    // Asked for outside the screen, so no countdown runs there and the resend button is enabled at
    // once.
    await service.act(null, 'POST /auth/request-otp', { email: 'masha@example.com' })
    await openLink('masha@example.com', sentCode())
    expect(
      screen.getByText('Войти как masha@example.com? Нажмите «Войти», только если этот вход запрашивали вы.'),
    ).toBeOnTheScreen()
    expect(screen.getByRole('button', { name: 'Прислать снова' })).toBeEnabled()
    // Six typed digits start the check by themselves; six digits from a link must wait for the
    // button.
    expect(checks()).toHaveLength(0)
    await press('Войти')
    await waitFor(() => expect(screen).toHavePathname('/feed'))
  })

  test('gives way to the code that is sent after it', async () => {
    await openLink('masha@example.com', '123456')
    await press('Прислать снова')
    // This sentence replaces the question the link brought, so the code is no longer treated as
    // coming from a link.
    expect(await screen.findByText('Мы отправили шесть цифр на')).toBeOnTheScreen()
  })

  test('is taken once; another one starts afresh', async () => {
    await openLink('masha@example.com', '123456')
    await press('Изменить почту')
    fireEvent.changeText(emailField(), 'katya@example.com')
    // The same address and code as the link that was already taken, so they must not overwrite
    // what was typed since.
    act(() => router.setParams({ email: 'masha@example.com', code: '123456' }))
    expect(emailField()).toHaveDisplayValue('katya@example.com')

    // `setParams` keeps the address and changes the code alone. That is enough to count as a new
    // link, which leads back to the code step.
    act(() => router.setParams({ code: '654321' }))
    typeCode('000000')
    await screen.findByText('Неверный или истёкший код')
    // A link that comes after a refusal also clears the refusal: the button to sign in is back
    // instead of the one for a new code.
    act(() => router.setParams({ code: '222222' }))
    expect(codeField()).toHaveDisplayValue('222222')
    expect(screen.getByRole('button', { name: 'Войти' })).toBeEnabled()
  })

  // A link counts whole or not at all: with a code of five digits even its valid address is left
  // out.
  test.each([
    ['without an address', ' ', '123456'],
    ['with a short code', 'masha@example.com', '12345'],
  ])('fills nothing %s', async (_name, email, code) => {
    await openLink(email, code)
    expect(emailField()).toHaveDisplayValue('')
  })
})

test('the way back keeps what was typed, another address starts over', async () => {
  openLogin()
  await askForCode('new@example.com')
  typeCode(sentCode())
  await screen.findByLabelText('Ваше имя')
  await press('Назад')
  expect(emailField()).toHaveDisplayValue('new@example.com')

  await press('Получить код')
  // Going back and asking again for the same address must not lose the question for the name.
  await screen.findByLabelText('Ваше имя')
  await press('Изменить почту')
  await askForCode('masha@example.com')
  expect(screen.queryByLabelText('Ваше имя')).toBeNull()

  // The first press leads from the code step to the address, the second leaves the login route.
  await press('Назад')
  await press('Назад')
  expect(screen).toHavePathname('/onboarding')
})

test('nobody is asked for a name after the way back to another address', async () => {
  openLogin()
  await askForCode('new@example.com')
  typeCode(sentCode())
  await screen.findByLabelText('Ваше имя')
  await press('Назад')
  await askForCode('masha@example.com')
  expect(screen.queryByLabelText('Ваше имя')).toBeNull()
  typeCode(sentCode())
  await waitFor(() => expect(screen).toHavePathname('/feed'))
})

test('the back key of a phone leads the same way', async () => {
  // The spy must be there before the screen opens, because it records the handlers registered from
  // then on.
  const listening = jest.spyOn(BackHandler, 'addEventListener')
  openLogin()
  // Calls the recorded handlers until one returns true, which is how a handler says that it took
  // the key.
  const pressBack = () => act(() => void listening.mock.calls.some(([, take]) => take()))
  await askForCode('masha@example.com')
  pressBack()
  expect(emailField()).toHaveDisplayValue('masha@example.com')
  pressBack()
  expect(screen).toHavePathname('/onboarding')
})
