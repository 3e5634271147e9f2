/*
 * Opens the onboarding at its name step, answers as a newcomer would, and judges the result by the
 * requests the test service received and by what the screen shows. Local data is wiped and the
 * sign-in repeated before each test, so a draft saved by one test cannot prefill the next. Tests
 * that need a draft save it before opening the step.
 */
import { fireEvent, screen, userEvent, waitFor, within } from '@testing-library/react-native'

import { wipeLocalData } from '@/lib/storage/cache'
import { API_BASE_URL } from '@/lib/client/config'
import { saveOnboarding } from '@/lib/account/onboarding'
import { openOnboarding } from '@/test/openOnboarding'
import { useTestService } from '@/test/service'

// Picking a file succeeds here, so the photo test gets past the sheet and fails at the upload.
jest.mock('expo-document-picker', () => ({
  getDocumentAsync: async () => ({ canceled: false, assets: [{ uri: 'file:///gone.jpg', name: 'gone.jpg' }] }),
}))

// Permission is granted and the camera itself rejects, with an English message that must not reach
// the screen.
jest.mock('expo-image-picker', () => ({
  requestCameraPermissionsAsync: async () => ({ granted: true }),
  launchCameraAsync: async () => Promise.reject(new Error('Camera not available')),
}))

const service = useTestService()

beforeEach(async () => {
  await wipeLocalData()
  await service.signInAs('roma@example.com')
})

const next = () => userEvent.press(screen.getByRole('button', { name: 'Дальше' }))
/**
 * Bodies of the saves only, in the order they were sent, so a test can demand exactly one save
 * with exactly these fields.
 */
const bodies = () =>
  service
    .requests()
    .filter(({ method }) => method === 'PATCH')
    .map(({ body }) => body)
const checks = () => service.requests().filter(({ path }) => path.startsWith('/users/nickname-available'))

/**
 * Returns once the button is pressed, not once the save is through: callers wait for the outcome
 * themselves.
 */
async function answer(name: string) {
  openOnboarding('name')
  fireEvent.changeText(await screen.findByLabelText('Имя'), name)
  await next()
}

// "Пётр" gives "petr", which is free at the first check. "Маша" gives "masha", which is taken, so
// two to four digits are added and a second check is made.
test.each([
  ['free', ' Пётр ', 'petr', 1],
  ['taken', 'Маша', expect.stringMatching(/^masha\d{2,4}$/), 2],
])('makes a nickname of the name: the plain one is %s', async (_case, name, nickname, asked) => {
  await answer(name)
  await waitFor(() => expect(bodies()).toEqual([{ firstName: name.trim(), nickname }]))
  expect(checks()).toHaveLength(asked)
})

// After a 500 the nickname gets its digits at once and is sent unchecked, hence one check and not
// two.
test('a check that fails keeps nobody waiting', async () => {
  service.refuse('GET /users/nickname-available', { status: 500 })
  await answer('Пётр')
  await waitFor(() =>
    expect(bodies()).toEqual([{ firstName: 'Пётр', nickname: expect.stringMatching(/^petr\d{2,4}$/) }]),
  )
  expect(checks()).toHaveLength(1)
})

test('a nickname that was snatched away is told, and the name stays', async () => {
  service.refuse('PATCH /me', { status: 409, code: 'NICKNAME_TAKEN' })
  await answer('Пётр')
  expect(await screen.findByRole('alert')).toHaveTextContent('Не удалось подобрать никнейм. Попробуйте ещё раз.')
  expect(screen.getByLabelText('Имя')).toHaveDisplayValue('Пётр')
  expect(screen).toHavePathname('/onboarding/name')
})

// The draft already has a nickname, so no check is made. The first name is not in the draft and
// comes from the account.
test('asks for the last name once the service wants it', async () => {
  await saveOnboarding('name', { needLastName: true, nickname: 'roma' })
  openOnboarding('name')
  const lastName = await screen.findByLabelText('Фамилия')
  expect(screen.getByRole('button', { name: 'Дальше' })).toBeDisabled()
  fireEvent.changeText(lastName, 'Белов')
  await next()
  await waitFor(() => expect(bodies()).toEqual([{ firstName: 'Роман', lastName: 'Белов', nickname: 'roma' }]))
  expect(checks()).toHaveLength(0)
})

// The draft starts with an uploaded photo. After the failed upload the body must have no avatarUrl
// at all: neither the new file nor the old address.
test('a photo that did not arrive is not saved, nor the one before it', async () => {
  await saveOnboarding('name', { avatarUrl: `${API_BASE_URL}/uploads/face-masha.png`, nickname: 'roma' })
  openOnboarding('name')
  expect(await screen.findByText('Изменить фото')).toBeOnTheScreen()
  await userEvent.press(screen.getByRole('button', { name: 'Добавить фото' }))
  await userEvent.press(await screen.findByRole('button', { name: 'Файл' }))
  expect(await screen.findByText('Не удалось загрузить фото. Можно продолжить без него.')).toBeOnTheScreen()
  expect(screen.getByText('Добавить фото')).toBeOnTheScreen()
  await next()
  await waitFor(() => expect(bodies()).toEqual([{ firstName: 'Роман', nickname: 'roma' }]))
})

// The save is held open, so the field can be examined while the request is pending. Typing into it
// then must change nothing, because the name already sent is "Пётр".
test('takes no letters while the name is on its way', async () => {
  const release = service.hold('PATCH /me')
  await answer('Пётр')
  fireEvent.changeText(screen.getByLabelText('Имя'), 'Пётр I')
  expect(screen.getByLabelText('Имя')).toHaveProp('editable', false)
  expect(screen.getByLabelText('Имя')).toHaveDisplayValue('Пётр')
  release()
  await waitFor(() => expect(screen).toHavePathname('/onboarding/intent'))
})

// 41 letters are refused for their length, and the alert has to say so.
test('a name that is too long is not blamed on the network', async () => {
  await answer('я'.repeat(41))
  expect(await screen.findByRole('alert')).toHaveTextContent(/^Слишком длинный текст/)
})

test('a camera that fails says so in the sheet, in Russian', async () => {
  openOnboarding('name')
  await userEvent.press(await screen.findByRole('button', { name: 'Добавить фото' }))
  await userEvent.press(await screen.findByRole('button', { name: 'Снимок' }))
  expect(await within(screen.getByLabelText('Выбор фото')).findByText('Не удалось открыть камеру.')).toBeOnTheScreen()
})
