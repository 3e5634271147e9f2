import { meetingId, useTestService } from '@/test/service'
import { toasts } from '@/test/steps'

import { prefill } from './prefill'

const service = useTestService()

test('a line that swallows requests keeps nobody waiting for a draft', async () => {
  await service.signInAs('masha')
  const release = service.hold('GET /activities/*/repeat-draft')
  jest.useFakeTimers({ doNotFake: ['nextTick', 'setImmediate', 'Date'] })
  const filling = prefill({ repeatOf: meetingId('pasta'), startsAt: '2099-03-14T19:00' })
  await jest.advanceTimersByTimeAsync(5000)
  jest.useRealTimers()
  expect(await filling).toEqual({ day: '2099-03-14', time: { h: 19, m: 0 } })
  expect(toasts()).toEqual([expect.stringContaining('Не удалось подставить')])
  release()
})
