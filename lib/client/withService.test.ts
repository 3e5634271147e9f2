/*
 * Runs the app's real calls against a test service that can refuse, cut or hold chosen requests.
 * Each test signs somebody in, sets up a disturbance where it needs one, and then checks what the
 * caller gets or which requests reached the service. Together they pin down when a call is
 * repeated, when it fails, and that it stays with the user who made it.
 */
import type { User } from '@/lib/records'
import { meetingId, personId, useTestService } from '@/test/service'

import { wipeDevice } from '../account/deviceWipe'
import { blockPerson } from '../people/api'
import { api, path } from './api'
import { API_BASE_URL } from './config'
import { deleteRecord } from './deleteRecord'

const service = useTestService()
const getMe = () => api.get<{ user: User }>(path`/auth/me`)

test('answers the app in the name of whoever is signed in', async () => {
  await expect(getMe()).rejects.toMatchObject({ status: 401, code: 'UNAUTHORIZED' })

  await service.signInAs('masha')
  expect((await getMe()).user.firstName).toBe('Мария')

  await api.patch(path`/me`, { avatarUrl: `${API_BASE_URL}/uploads/face.png` })
  expect((await getMe()).user.avatarUrl).toBe(`${API_BASE_URL}/uploads/face.png`)
  // The last request is the read that follows, so the change is the one before it.
  expect(service.requests().at(-2)).toMatchObject({ method: 'PATCH', path: '/me' })
})

test('refuses a call on purpose, as often as it was told', async () => {
  await service.signInAs('masha')
  service.refuse('POST /activities/*/confirm', { status: 409, code: 'LATE', message: 'Уже поздно', times: 1 })
  const act = () => api.post(path`/activities/${'7'}/confirm`)
  await expect(act()).rejects.toMatchObject({ status: 409, code: 'LATE', message: 'Уже поздно' })
  // The refusal is used up after one call. This one gets through to the service, which knows no
  // meeting 7.
  await expect(act()).rejects.toMatchObject({ status: 404 })
})

test.each([['connection'], ['answer']] as const)('breaks off the %s, and the app asks again', async cut => {
  await service.signInAs('masha')
  service.refuse('GET /auth/me', { cut, times: 1 })
  expect((await getMe()).user.firstName).toBe('Мария')
  // One request was cut and one repeated; signing in adds none to the count.
  expect(service.requests()).toHaveLength(2)
})

test('says that the service is out of reach while it drops every connection', async () => {
  // Without `times` the cut meets the repeated attempts too, so the failure reaches the caller as
  // status 0.
  service.refuse('GET /auth/me', { cut: 'connection' })
  await service.signInAs('masha')
  await expect(getMe()).rejects.toMatchObject({ status: 0, code: 'NETWORK' })
})

test('lets a later answer overtake an earlier one', async () => {
  await service.signInAs('masha')
  // Holds the first request alone. The second passes and finishes before the release.
  const release = service.hold('GET /notifications', { times: 1 })
  const order: string[] = []
  const first = api.get(path`/notifications`).then(() => order.push('first'))
  await api.get(path`/notifications`).then(() => order.push('second'))
  release()
  await first
  expect(order).toEqual(['second', 'first'])
})

test('what is gone counts as deleted', async () => {
  const meeting = path`/activities/${meetingId('pasta')}`
  await service.signInAs('masha')
  service.refuse('DELETE /activities/*', { cut: 'answer', times: 1 })
  // Neither deletion may throw: the first loses its answer, and the second finds the meeting
  // already gone.
  await deleteRecord(meeting)
  await deleteRecord(meeting)
})

test('a call without an answer is not repeated in the name of the next user', async () => {
  await service.signInAs('masha')
  const release = service.hold('POST /me/blocks/*', { status: 503 })
  const blocking = blockPerson(personId('oleg'))
  await wipeDevice()
  await service.signInAs('lev')
  // The 503 arrives when the next user is already signed in. A repetition now would block the
  // person in that user's name, and the count of requests below would be two.
  release()
  await expect(blocking).rejects.toMatchObject({ status: 503 })
  expect(service.requests()).toHaveLength(1)
})
