import { meetingId } from './activities/sample/meetings'
import type { Call } from './controls'
import { Refusal } from './core/refusals'
import { myPlaceId } from './places/sample/myPlaces'
import { personId } from './people/sample'
import { useService } from './testing'

const service = useService()

/** Every call that the service knows, with ids of the sample world in its path. */
function allCalls(): Call[] {
  const parents: string[] = []
  const lines = service.service.printRoutes({ commonPrefix: false }).split('\n')
  return lines.flatMap(line => {
    const [, indent = '', path = '', methods = ''] = /^([│ ]*)[├└]── (\/\S+) \((.*)\)$/.exec(line) ?? []
    const depth = indent.length / 4
    parents[depth] = (parents[depth - 1] ?? '') + path
    const whole = parents[depth]!.replace(':userId', personId('anya')).replace(/:\w+/, meetingId('kofe'))
    const isCall = path && !/^\/(__test|ws|uploads)/.test(whole)
    return isCall
      ? methods
          .split(', ')
          .filter(method => method !== 'HEAD')
          .map(method => `${method} ${whole}` as Call)
      : []
  })
}

const NONSENSE: (object | undefined)[] = [
  undefined,
  [],
  { id: {}, text: 5, startsAt: '2026-02-31T99:00:00.000Z', capacity: -1, userIds: [null], rating: 'x', email: [] },
  { userIds: ['нет'], userId: 'нет', code: '000000', place: 'x', url: 'javascript:alert(1)', texts: [''], token: 'x' },
]

const isPlainRefusal = (error: unknown): boolean =>
  error instanceof Refusal && error.status < 500 && /^[А-ЯЁ«]/.test(error.message)

test('an answer leaves out what there is nothing to say of', async () => {
  const home = `/me/places/${myPlaceId('home')}` as const
  await service.act('masha', `DELETE ${home}/helpers/${personId('katya')}`)
  expect(await service.act('masha', `GET ${home}/helpers`)).toEqual({})
  expect(await service.act('masha', `GET /activities/${meetingId('kofe')}/series`)).toEqual({})
  expect(await service.act('vadim', 'GET /me/organizer-progress')).toEqual({})

  const { user } = await service.act<{ user: object }>('vadim', 'PATCH /me', { interestTags: [], bio: null })
  expect(user).toMatchObject({ nickname: 'vadim' })
  for (const field of ['interestTags', 'bio']) expect(user).not.toHaveProperty(field)
})

test('answers nonsense with a refusal in Russian, never with a fault', async () => {
  const calls = allCalls()
  expect(calls.length).toBeGreaterThan(80)
  const faults: unknown[] = []
  for (const call of calls) {
    // Some of them delete what the next ones look for.
    service.reset()
    for (const query of ['', '?lat=x&lng=1&radius=-5&cursor=no.1&q=%00&limit=0']) {
      for (const body of NONSENSE) {
        await service.act('masha', `${call}${query}` as Call, body).catch(error => {
          if (!isPlainRefusal(error)) faults.push([call, query, body, String(error)])
        })
      }
    }
  }
  expect(faults).toEqual([])
})
