/*
 * Pins down which actions a message or a selection offers and what a forward carries. The tables
 * join the returned names with spaces, so they check the order of the buttons along with their
 * presence.
 */
import type { Message, Poll } from '@/lib/records'

import { forwardOf, menuActions, selectionActions } from './offeredActions'

const RIGHTS = { userId: 'me', canEdit: true, canDelete: true }
/**
 * The cast lets a fixture hold only a few fields; `fields` is spread last and so overrides the
 * defaults.
 */
const message = (fields: Partial<Message> = {}) => ({ id: '1', senderId: 'me', text: 'Да', ...fields }) as Message
const POLL = { text: null, poll: {} as Poll }
const photo = (imageUrl: string) => message({ text: null, imageUrl })

test.each([
  ['an own text', {}, 'reply copy forward select edit remove'],
  ['an unsent text', { id: 'tmp-1' }, 'reply copy forward'],
  ['an own photo', photo('a'), 'reply forward select remove'],
  ['another’s poll', { ...POLL, senderId: 'olya' }, 'reply select'],
])('the menu of %s', (_name, fields, actions) => {
  expect(menuActions(message(fields), RIGHTS).join(' ')).toBe(actions)
})

// In the last row `mine: false` outweighs the sender id, which still matches, and that one message
// takes «remove» away from both.
test.each([
  ['one own text', [message()], 'edit copy forward remove'],
  ['own photos', [photo('a'), photo('b')], 'forward remove'],
  ['a text of another among them', [message(), message({ mine: false })], 'copy forward'],
])('a selection of %s', (_name, messages, actions) => {
  expect(selectionActions(messages, RIGHTS).join(' ')).toBe(actions)
})

test('forwards all texts with the first photo, and nothing of polls', () => {
  // Photo `b` is dropped, while the text that stands after the first photo still goes along.
  expect(forwardOf([message(), photo('a'), message({ text: 'Нет' }), photo('b')])).toEqual({
    text: 'Да\nНет',
    imageUrl: 'a',
  })
  expect(forwardOf([message(POLL)])).toBeNull()
})
