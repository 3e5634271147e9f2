/*
 * Checks how a user's record turns into form text, what an edited form sends and which problem is
 * told first. The tables lay a few changed fields over the form of one shared record, so an
 * expected value shows the effect of those fields alone.
 */
import type { NicknameStatus } from '@/lib/account/nicknameCheck'
import type { User } from '@/lib/records'

import { formOf, formProblem, interestChips, type ProfileForm, profileWrite } from './profileForm'

/**
 * Country and city are in Latin letters here, so the form may show them in another shape than the
 * record; the row where nothing changed proves that this alone sends nothing.
 */
const USER = {
  name: 'Анна Мария Ким',
  firstName: 'Анна Мария',
  lastName: 'Ким',
  country: 'Russia',
  city: 'Moscow',
  bio: 'Пою',
} as User
const FORM = formOf(USER)

// In the last row the first name equals the whole name. Splitting that name for a last one would
// give «Анна Мария Мария».
test.each([
  [{}, 'Анна Мария Ким'],
  [{ firstName: null, lastName: null }, 'Анна Мария Ким'],
  [{ name: 'Анна Мария', lastName: null }, 'Анна Мария'],
])('the name of %j shows whole and once', (fields, name) => {
  expect(formOf({ ...USER, ...fields }).name).toBe(name)
})

test.each<[string, Partial<ProfileForm>, object]>([
  ['nothing changed', {}, {}],
  ['a blank behind the name', { name: 'Анна Мария Ким ' }, {}],
  ['a new name', { name: ' Анна  де Ким ' }, { firstName: 'Анна', lastName: 'де Ким' }],
  ['a name of one word', { name: 'Аня' }, { firstName: 'Аня', lastName: '' }],
  ['cleared fields', { name: ' ', nickname: '@', birthDate: '', country: '', city: '' }, {}],
  ['a cleared bio', { bio: ' ' }, { bio: null }],
  ['another city', { city: 'Казань' }, { city: 'Казань' }],
  [
    'a nickname and a day',
    { nickname: ' @ania', birthDate: '15-03-1990' },
    { nickname: 'ania', birthDate: '1990-03-15' },
  ],
])('what is sent of %s', (_name, changes, sent) => {
  // toEqual treats an undefined field as a missing one, so {} matches a write that leaves
  // everything as stored.
  expect(profileWrite({ ...FORM, ...changes }, USER)).toEqual(sent)
})

// With no last name typed and none stored, lastName stays undefined. «Аня» above sends an empty
// one, since «Ким» is there to take away.
test('whoever has no last name corrects the first one alone', () => {
  const user = { ...USER, name: 'Ана', firstName: 'Ана', lastName: null }
  expect(profileWrite({ ...formOf(user), name: 'Анна' }, user)).toEqual({ firstName: 'Анна' })
})

test.each<[Partial<ProfileForm>, NicknameStatus, string | null]>([
  [{ nickname: 'a' }, 'invalid', 'Никнейм: минимум 2 символа'],
  [{ nickname: 'ania' }, 'checking', 'Подождите — проверяем никнейм…'],
  [{ nickname: 'ania' }, 'invalid', null],
  [{ birthDate: '31-2-1990' }, 'idle', 'Дата рождения в формате ДД-ММ-ГГГГ'],
  [{ birthDate: '31-02-1990' }, 'idle', 'Такого дня нет: проверьте дату рождения'],
  [{ city: 'Springfield' }, 'idle', 'Страну и город — по-русски, из списка'],
  [{ country: 'Казахстан', city: '' }, 'idle', 'Выберите город'],
])('%j with a nickname that is %s: %s', (changes, status, problem) => {
  expect(formProblem({ ...FORM, ...changes }, USER, status)).toBe(problem)
})

// The city is empty in both the form and the record, so it doesn't count as cleared.
test('a country without a city can be saved by those who never named one', () => {
  const user = { ...USER, country: null, city: null }
  expect(formProblem({ ...formOf(user), country: 'Казахстан' }, user, 'idle')).toBeNull()
})

test('a city that was stored in other letters keeps nobody from saving', () => {
  const user = { ...USER, city: 'Springfield' }
  expect(formProblem({ ...formOf(user), name: 'Аня' }, user, 'idle')).toBeNull()
})

// Two chosen tags leave room for three others in a line of five; seven chosen ones stretch the
// line to seven.
test('folded interests never hide a chosen one', () => {
  expect(interestChips(['Йога', 'еда'], false)).toEqual(['Йога', 'еда', 'кофе', 'спорт', 'прогулки'])
  expect(interestChips([...'абвгдеж'], false)).toHaveLength(7)
})
