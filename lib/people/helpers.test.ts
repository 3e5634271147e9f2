/*
 * Checks which calls saveHelpers makes, in what order, and with what failure it ends. The helper
 * `save` hands it fakes that write each dismissal and naming down as text; one of them can be
 * refused, or the reading can fail. What comes back pairs those texts with the failure's message,
 * which is undefined after a success.
 */
import { ApiError } from '../client/api'
import { type HelperAssignment, saveHelpers } from './helpers'
import type { HelperRole } from '../records'

const helper = (id: string, role: HelperRole): HelperAssignment => ({
  user: { id, name: id, initials: id, colorHex: '#101010' },
  role,
})

/** The calls made, and how saving ended. */
async function save(current: HelperAssignment[] | Error, wanted: HelperAssignment[], refused?: string) {
  const made: string[] = []
  const call = async (text: string) => {
    // Noted before the refusal is thrown, so a refused call still shows among those made.
    made.push(text)
    if (text === refused) throw new ApiError({ status: 403, code: 'FORBIDDEN', message: `refused ${text}` })
  }
  const failure = await saveHelpers(wanted, {
    list: async () => {
      if (current instanceof Error) throw current
      return current
    },
    name: ({ userId, role }) => call(`${userId} is ${role}`),
    dismiss: userId => call(`${userId} goes`),
  }).catch((error: Error) => error.message)
  return { made, failure }
}

const CURRENT = [helper('anna', 'admin'), helper('boris', 'organizer'), helper('vera', 'admin')]

test('sends only what has changed', async () => {
  expect(await save(CURRENT, CURRENT)).toEqual({ made: [], failure: undefined })
  // Anna keeps her role and causes no call, Boris changes his, Gleb is new, and Vera is missing
  // and so dismissed. Dismissals come before namings.
  const wanted = [helper('anna', 'admin'), helper('boris', 'admin'), helper('gleb', 'organizer')]
  expect(await save(CURRENT, wanted)).toEqual({
    made: ['vera goes', 'boris is admin', 'gleb is organizer'],
    failure: undefined,
  })
})

test('one refusal holds nothing else up, and is reported', async () => {
  // The refused call is the second of four, and the two after it are still made.
  const { made, failure } = await save(CURRENT, [helper('gleb', 'admin')], 'boris goes')
  expect(made).toEqual(['anna goes', 'boris goes', 'vera goes', 'gleb is admin'])
  expect(failure).toBe('refused boris goes')
})

test('dismisses nobody while the current helpers are unknown, and does not call that a success', async () => {
  // A failed reading counts as an empty list: Anna is named whatever her role was, and there is
  // nobody to dismiss.
  expect(await save(new Error('offline'), [helper('anna', 'admin')])).toEqual({
    made: ['anna is admin'],
    failure: 'offline',
  })
})
