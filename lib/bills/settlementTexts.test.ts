/*
 * Checks what the user is told about settling a bill: the answer to a failed attempt, and how a
 * transfer of zero is worded differently from one that carries money.
 */
import { ApiError } from '../client/api'
import { confirmCopy, offsetLine, sentCopy, settleErrorText } from './settlementTexts'

const refusal = (status: number, message: string) => new ApiError({ status, code: '', message })

// Two rows are a 404: only the word «маршрут» in the message, in any letter case, tells an older
// service from a missing bill.
test.each([
  ['the bill changed elsewhere', refusal(409, ''), 'refresh'],
  ['an older service', refusal(404, 'Неизвестный Маршрут'), { title: 'Пока нельзя отметить за участника' }],
  ['a missing bill', refusal(404, 'Счёт не найден'), { title: 'Не удалось отметить оплату' }],
  ['no connection', new Error('offline'), { title: 'Не удалось отметить оплату' }],
])('%s', (_name, error, text) => {
  const told = settleErrorText(error, 'Анну')
  if (typeof text === 'string') expect(told).toBe(text)
  else expect(told).toMatchObject(text)
})

test('an offset is told apart from a transfer', () => {
  // The same name twice counts as one person, so the verb stays singular.
  expect(sentCopy([0, 0], ['Анна', 'Анна'])?.line).toBe(
    'Ждём, когда Анна подтвердит зачёт. Переводить ничего не нужно.',
  )
  expect(sentCopy([0, 0], ['Анна', 'Борис'])?.line).toMatch('Анна, Борис подтвердят зачёт')
  // One amount above zero is enough for null, and an empty list is no offset either.
  expect(sentCopy([0, 1], ['Анна', 'Борис'])).toBeNull()
  expect(sentCopy([], [])).toBeNull()
  expect(confirmCopy([0])).toBe('Деньги приложение не проводит\u00a0— подтвердите зачёт.')
  expect(confirmCopy([])).toMatch('когда получите перевод')
})

test('writes an offset as a subtraction', () => {
  expect(offsetLine(500_00, 200_50)).toBe('500 ₽\u00a0− 200,50 ₽ в\u00a0зачёт')
  expect(offsetLine(500_00, 0)).toBeNull()
})
