/*
 * Holds each kind of error against the two texts made of it: `problemMessage` for whatever people
 * may read, `refusalMessage` for the service's own reason only.
 */
import { ApiError } from './api'
import { problemMessage, ReadableError, refusalMessage } from './problems'

const failure = (status: number, code: string, message: string) => new ApiError({ status, code, message })

// The last two columns are the problem and the refusal. Status 0 means no answer came, so there is
// a problem but no refusal; a bare 'Request failed' gives neither, even with a code.
test.each([
  ['the service’s reason', failure(409, 'ACTIVITY_FULL', 'Мест нет'), 'Мест нет', 'Мест нет'],
  ['a lost connection', failure(0, 'NETWORK', 'Нет соединения с сервером'), 'Нет соединения с сервером', ''],
  ['a reason without a code', failure(409, 'HTTP_409', 'Мест нет'), 'Мест нет', 'Мест нет'],
  ['a code without a reason', failure(409, 'ACTIVITY_FULL', 'Request failed (409)'), '', ''],
  ['an answer without a reason', failure(502, 'HTTP_502', 'Request failed (502)'), '', ''],
  ['a refused camera', new ReadableError('Нужен доступ к камере'), 'Нужен доступ к камере', ''],
  ['a fault of ours', new Error('x is undefined'), '', ''],
])('people read of %s only what is meant for them', (_name, error, problem, refusal) => {
  expect(problemMessage(error)).toBe(problem)
  expect(refusalMessage(error)).toBe(refusal)
})
