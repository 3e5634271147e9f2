/*
 * Plays tries that fail in different ways and counts what reaches the service. An unclear failure
 * makes `createOnce` look before it sends again, a refusal doesn't, and `createFromForm` turns a
 * later save into an update of the record found.
 */
import { fakeRequests } from '@/test/fakeRequests'

import { api, path } from './api'
import { createFromForm, createOnce } from './createOnce'

const looks = jest.fn<Promise<string | undefined>, []>()
const makeCreate = () => createOnce(() => api.post(path`/bills`).then(() => 'made'), looks)

test.each([
  ['without an answer', { breaks: 'before headers' }],
  ['that ended behind a gateway', { status: 502 }],
] as const)('what may have arrived is looked for after a try %s, and before the next', async (_name, outcome) => {
  const requests = fakeRequests()
  requests.next(outcome, outcome)
  looks.mockResolvedValueOnce('found').mockResolvedValueOnce(undefined).mockResolvedValueOnce('found late')
  const create = makeCreate()
  expect(await create()).toBe('found')
  // This try finds nothing, so the doubt stays, and the third call looks first and gets 'found
  // late' without sending. Hence two requests for three calls.
  await expect(create()).rejects.toThrow()
  expect(await create()).toBe('found late')
  expect(requests.sent).toHaveLength(2)
})

test('after a refusal another is made', async () => {
  fakeRequests().next({ status: 422 })
  const create = makeCreate()
  await expect(create()).rejects.toThrow()
  expect(await create()).toBe('made')
})

test('a form that is corrected once its record is made changes that one, though the answer got lost', async () => {
  const lists = [{ id: 'former', name: 'Книги' }]
  const save = createFromForm({
    create: async ({ name }: { name: string }) => {
      lists.push({ id: 'new', name })
      // The record is in the list before the error, so the look finds 'new' by its name, and both
      // saves end in `update`.
      throw new Error('Lost')
    },
    list: async () => lists,
    update: async (id, { name }) => {
      lists.find(list => list.id === id)!.name = name
      return { id }
    },
  })
  await save({ name: 'Кофе' })
  await save({ name: 'Кофе у метро' })
  expect(lists.map(({ name }) => name)).toEqual(['Книги', 'Кофе у метро'])
})
