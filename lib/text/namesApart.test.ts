/*
 * Each person gets the shortest form that no other distinct person shares, so namesakes may differ
 * in length. Blanks are evened out first, so a repeated person is no namesake.
 */
import { namesApart } from './namesApart'

test.each([
  ['first names do', ['Анна Белова', 'Илья Котов'], ['Анна', 'Илья']],
  ['a letter does', ['Анна Белова', 'Анна Котова', 'Анна'], ['Анна\u00a0Б', 'Анна\u00a0К', 'Анна']],
  [
    'only whole names do',
    ['Анна Белова', 'Анна Бойко', 'Анна Котова', 'Илья Котов'],
    ['Анна Белова', 'Анна Бойко', 'Анна\u00a0К', 'Илья'],
  ],
  ['one person comes twice', ['Анна Белова', ' Анна  Белова', undefined], ['Анна', 'Анна', '']],
])('%s', (_case, fullNames, names) => {
  expect(fullNames.map(namesApart(fullNames))).toEqual(names)
})
