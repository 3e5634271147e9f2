import { nicknameCandidates, slugNickname } from './nickname'

test.each([
  ['Анна Петрова', 'annapetrova'],
  ['Щукин', 'schukin'],
  ['Фёдор', 'fedor'],
  ['Объём', 'obem'],
  ['Иван 2', 'ivan2'],
  ['Анастасия Александровна', 'anastasiyaaleksandro'],
  ['Я', 'ya'],
  ['Ь', 'user'],
  ['李', 'user'],
])('%s becomes %s', (name, nickname) => {
  expect(slugNickname(name)).toBe(nickname)
})

test('numbers have two to four digits', () => {
  const rolls = [0, 0.5, 0.99999, 0]
  expect(nicknameCandidates('Анна', () => rolls.shift()!)).toEqual(['anna', 'anna10', 'anna5005', 'anna9999', 'anna10'])
})

test('a long name makes room for its number', () => {
  expect(nicknameCandidates('Анастасия Александровна', () => 0)[1]).toBe('anastasiyaaleksand10')
})
