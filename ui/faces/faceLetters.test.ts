/*
 * Checks that initials win over the name, and that «?» stands in when the name has no letter or
 * digit.
 */
import { faceLetters } from './faceLetters'

test.each([
  [{ name: '«Каркассон» и пирог' }, 'К'],
  [{ name: ' №5, вечером' }, '5'],
  [{ name: 'Анна Белова', initials: 'аб' }, 'АБ'],
  [{ name: '🎲' }, '?'],
])('%j: %s', (person, letters) => {
  expect(faceLetters(person)).toBe(letters)
})
