/*
 * Checks which chats show, under which titles and in what order, for several filters and queries,
 * and that withRow touches a single chat. Both go through the shown helper, which turns each
 * section into one string of its title and names, so that a whole list compares at a glance.
 */
import type { ChatRow } from '@/lib/records'

import type { ChatLists } from '@/lib/chats/lists'
import { type ChatFilter, sectionsOf, targetOf, withRow } from './chatRows'

/**
 * The id 1 occurs in all three lists, so a comparison by id alone would fail the last test. The
 * community's empty activityId must not make it a meeting, and one chat has no time.
 */
const LISTS = {
  t1: [
    { id: '1', name: 'Оля', time: '2025-03-03T10:00:00Z', preview: 'Кофе?', lastFromMe: false, unread: 1 },
    { id: '2', name: 'Лев', time: '2025-03-01T10:00:00Z', preview: 'Да', lastFromMe: true, pinned: true },
    { id: '3', name: 'Вера', preview: 'Ещё чай?', unreadMark: true },
  ],
  a1: [{ activityId: '1', title: 'Кофе', time: '2025-03-02T10:00:00Z', preview: '', lastFromMe: false }],
  c1: [{ activityId: '', communityId: '1', title: 'Бег', time: '2025-03-03T10:00:00Z' }],
} as unknown as ChatLists

const shown = (lists: ChatLists, filter: ChatFilter, query = '') =>
  sectionsOf(lists, filter, query, []).map(({ title, rows }) =>
    [title, ...rows.map(row => targetOf(row as ChatRow).name)].join(' '),
  )

// The pinned chat leads though it is older, and the one without a time goes last. The query " КОФ"
// finds one chat by its preview "Кофе?" and another by its title; "еще" finds "Ещё". For
// 'unanswered', an empty preview or a missing lastFromMe isn't enough.
test.each<[ChatFilter, string, string[]]>([
  ['all', '', ['Встречи Бег Кофе', 'Личные Лев Оля Вера']],
  ['unread', '', ['Личные Оля Вера']],
  ['unanswered', '', ['Личные Оля']],
  ['all', ' КОФ', ['ЧАТЫ Оля Кофе']],
  ['all', 'еще', ['ЧАТЫ Вера']],
  ['unread', 'бег', []],
])('the filter "%s" with the query "%s" shows %j', (filter, query, sections) => {
  expect(shown(LISTS, filter, query)).toEqual(sections)
})

test('a change leaves chats of other kinds with the same id alone', () => {
  expect(shown(withRow(LISTS, { kind: 'community', id: '1' }, null), 'all')).toEqual([
    'Встречи Кофе',
    'Личные Лев Оля Вера',
  ])
})
