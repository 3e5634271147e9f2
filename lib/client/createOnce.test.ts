import { fakeRequests } from '@/test/fakeRequests'

import { api, path } from './api'
import { createOnce } from './createOnce'

test.each([
  ['without an answer', { breaks: 'before headers' }, 'found'],
  ['that ended behind a gateway', { status: 502 }, 'found'],
  ['that was refused', { status: 422 }, 'made'],
] as const)(
  'looks for what may have arrived before it makes another: after a try %s',
  async (_name, outcome, expected) => {
    fakeRequests().next(outcome)
    const create = createOnce(
      () => api.post(path`/bills`).then(() => 'made'),
      async () => 'found',
    )
    await expect(create()).rejects.toThrow()
    expect(await create()).toBe(expected)
  },
)
