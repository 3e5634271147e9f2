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

test('a repeat lasts as long as the former meeting, and keeps its purpose and rules', async () => {
  await service.signInAs('masha')
  const texts = { purpose: 'Познакомиться', rules: ['Телефоны — в стол'] }
  await service.act('masha', `PATCH /activities/${meetingId('pasta')}`, texts)
  expect(await prefill({ repeatOf: meetingId('pasta') })).toMatchObject({ durationMin: 240, ...texts })
})

test('a repeat whose former meeting can’t be read opens all the same, and names what it lacks', async () => {
  await service.signInAs('masha')
  service.refuse(`GET /activities/${meetingId('pasta')}`, { status: 503 })
  const filled = await prefill({ repeatOf: meetingId('pasta') })
  expect(filled).toMatchObject({ title: expect.stringMatching(/./), capacity: expect.any(Number) })
  expect(toasts()).toEqual([expect.stringContaining('Длительность и правила не подставились')])
})
