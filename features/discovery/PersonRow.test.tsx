/*
 * Tests a person's row against the test service, from the press on its button to the new label or
 * the toast. Two small hosts supply the state that the row doesn't keep: Found takes it from the
 * people search, Row from a record of its own. Each test signs in first, then presses the button
 * and waits for what the answer changes.
 */
import { render, screen, userEvent, waitFor } from '@testing-library/react-native'
import { useState } from 'react'

import type { Person } from '@/lib/records'
import { personId, useTestService } from '@/test/service'
import { toasts } from '@/test/steps'

import { PersonRow } from './PersonRow'
import { usePeopleSearch } from './usePeopleSearch'

const service = useTestService()
beforeEach(() => service.signInAs('masha'))
afterEach(() => jest.clearAllMocks())

/**
 * Runs the real search hook, so the state a row shows and the handler that updates it come from
 * the same place. A person without a circle state counts as 'none'.
 */
function Found({ text }: { text: string }) {
  const { people, onStateChange } = usePeopleSearch(text)
  return people.map(person => (
    <PersonRow key={person.id} person={person} state={person.circle ?? 'none'} onStateChange={onStateChange} />
  ))
}

const personOf = (key: 'grisha' | 'lena'): Person => ({
  id: personId(key),
  name: key,
  initials: '',
  colorHex: '#101010',
})

/** A row of a list that reuses it for other people. */
function Row({ person }: { person: Person }) {
  // Kept by person id: an answer for one person must not show up on the row once it has been given
  // to another.
  const [states, setStates] = useState<Record<string, Person['circle']>>({})
  return (
    <PersonRow
      person={person}
      state={states[person.id] ?? 'none'}
      onStateChange={(id, state) => setStates(last => ({ ...last, [id]: state }))}
    />
  )
}

/**
 * Waits for the button, as the rows of Found appear after the search has answered.
 */
const add = async () => userEvent.press(await screen.findByRole('button', { name: 'Добавить' }))

test('asks somebody who was found into the circle', async () => {
  render(<Found text="Елена" />)
  await add()
  expect(await screen.findByText('Отправлено')).toBeOnTheScreen()
})

test('accepts somebody who has asked the user', async () => {
  render(<Found text="Полина" />)
  await userEvent.press(await screen.findByRole('button', { name: 'Принять' }))
  expect(await screen.findByText('В круге')).toBeOnTheScreen()
})

// A refusal by the person is an ordinary answer, not an error: it changes the row's label and also
// raises a toast.
test('says that a person has declined before', async () => {
  render(<Row person={personOf('grisha')} />)
  await add()
  expect(await screen.findByText('Отклонена')).toBeOnTheScreen()
  expect(toasts().at(-1)).toBe('Заявка не отправлена. Человек уже отклонил приглашение в круг.')
})

test('after a failure one can ask again', async () => {
  // Refused once: the first press ends in the toast, the second gets through. The row must
  // therefore still offer its button after the failure.
  service.refuse('POST /circle/requests', { status: 503, message: 'Сервис отдыхает', times: 1 })
  render(<Row person={personOf('lena')} />)
  await add()
  await waitFor(() => expect(toasts().at(-1)).toBe('Не удалось отправить заявку. Сервис отдыхает'))
  await add()
  expect(await screen.findByText('Отправлено')).toBeOnTheScreen()
})

test('a request under way stays with its person when the row is reused', async () => {
  // The answer is held back until release is called, which leaves time to hand the row to somebody
  // else while the request is under way.
  const release = service.hold('POST /circle/requests', { status: 503, message: 'Сервис отдыхает' })
  const { rerender } = render(<Row person={personOf('grisha')} />)
  await add()
  expect(screen.getByRole('button', { name: 'Добавить' })).toBeBusy()
  rerender(<Row person={personOf('lena')} />)
  expect(screen.getByRole('button', { name: 'Добавить' })).not.toBeBusy()
  // Lets the held request end, and waits for its toast, so that it doesn't run on past the test.
  release()
  await waitFor(() => expect(toasts().at(-1)).toBeDefined())
})
