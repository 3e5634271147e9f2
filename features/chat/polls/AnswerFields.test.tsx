/*
 * Checks that a double tap on a remove button takes out one answer, not two. A small parent holds
 * the list in state, so the fields are drawn again after each change, as they are in the real
 * form.
 */
import { render, screen } from '@testing-library/react-native'
import { useState } from 'react'

import { tap } from '@/test/steps'

import { AnswerFields } from './AnswerFields'

function Fields() {
  const [answers, setAnswers] = useState(['Чай', 'Кофе', 'Морс', 'Квас'])
  return <AnswerFields answers={answers} onChange={setAnswers} />
}

test('a double tap removes one answer', async () => {
  render(<Fields />)
  await tap('Убрать ответ 1')
  await tap('Убрать ответ 1', 100)
  expect(screen.getByLabelText('Ответ 1')).toHaveDisplayValue('Кофе')
  // A separate tap works again: Кофе goes and Морс moves up to be the first.
  await tap('Убрать ответ 1')
  expect(screen.getByLabelText('Ответ 1')).toHaveDisplayValue('Морс')
})
