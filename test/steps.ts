/** What a person does on any screen, and the toasts that they are shown. */
import { fireEvent, screen, userEvent, waitFor } from '@testing-library/react-native'
import { ToastAndroid } from 'react-native'

type Words = string | RegExp

const show = jest.mocked(ToastAndroid.show)

beforeEach(() => void show.mockClear())

export const button = (name: Words) => screen.findByRole('button', { name })

export const press = async (name: Words, role = 'button') => userEvent.press(await screen.findByRole(role, { name }))

/** Of several buttons with one name. */
export const pressLast = async (name: Words) =>
  userEvent.press((await screen.findAllByRole('button', { name })).at(-1)!)

const lastEnabled = (name: Words) =>
  waitFor(() => {
    const control = screen.getAllByRole('button', { name }).at(-1)!
    expect(control).toBeEnabled()
    return control
  })

let tappedAt = 0

/** On the spot of the last tap, as soon as a button is ready there. */
export async function tap(name: Words, sinceLast = 1000): Promise<void> {
  const nativeEvent = { pageX: 20, pageY: 40, timestamp: (tappedAt += sinceLast) }
  fireEvent.press(await lastEnabled(name), { nativeEvent })
}

/** Through the steps of a form, by the button beneath each: its header leads on as well. */
export async function goToSteps(...steps: string[]): Promise<void> {
  for (const step of steps) await pressLast(`Далее: ${step}`)
}

/** All of this test so far. */
export const toasts = () => show.mock.calls.map(([words]) => words)

/** The words stand in the last one. */
export const seeToast = (words: string) =>
  waitFor(() => expect(show).toHaveBeenLastCalledWith(expect.stringContaining(words), expect.anything()))
