/** What a row of the chat list stands for, and which rows show in what order. */
import type { ChatLists } from '@/lib/chats/lists'
import type { ActivityChatRow, ChatRow, CommunityChatRow, MessageHit } from '@/lib/records'
import { folded } from '@/lib/text/folded'
import { toMs } from '@/lib/text/format'

import { type ChatId, identityOf } from '../conversation/chatId'

export interface ChatName extends ChatId {
  name: string
}

/**
 * Unlike in a row, these fields are always set, so cards and menus needn't deal with absent ones.
 */
export interface ChatTarget extends ChatName {
  muted: boolean
  pinned: boolean
  unreadMark: boolean
  unread: number
}

/**
 * Having the field isn't enough: a community's row may carry an empty activityId, hence the test
 * of its value.
 */
export const isMeetingRow = (row: ChatRow): row is ActivityChatRow =>
  'title' in row && 'activityId' in row && !!row.activityId

export const isCommunityRow = (row: ChatRow): row is CommunityChatRow =>
  'title' in row && 'communityId' in row && !!row.communityId

/**
 * Meetings are tested first, so a row with both ids counts as a meeting. What is neither is a
 * direct chat, with its name in name rather than title.
 */
function nameOf(row: ChatRow): ChatName {
  if (isMeetingRow(row)) return { kind: 'activity', id: row.activityId, name: row.title ?? '' }
  if (isCommunityRow(row)) return { kind: 'community', id: row.communityId, name: row.title ?? '' }
  return { kind: 'direct', id: row.id, name: row.name ?? '' }
}

export const targetOf = (row: ChatRow): ChatTarget => ({
  ...nameOf(row),
  muted: !!row.muted,
  pinned: !!row.pinned,
  unreadMark: !!row.unreadMark,
  unread: row.unread ?? 0,
})

/**
 * Goes by the hit's kind, where nameOf goes by the ids that are set. Any kind other than the two
 * named counts as direct.
 */
export function chatOfHit({ kind, threadId, activityId, communityId, chatName }: MessageHit): ChatName {
  if (kind === 'activity') return { kind, id: activityId ?? '', name: chatName }
  if (kind === 'community') return { kind, id: communityId ?? '', name: chatName }
  return { kind: 'direct', id: threadId ?? '', name: chatName }
}

/** The lists with one chat's row changed, or without it. */
export function withRow(lists: ChatLists, chat: ChatId, fields: Partial<ChatRow> | null): ChatLists {
  // Compares kind and id together, so chats of other kinds with the same id stay. With null the
  // row becomes an empty array, which flatMap drops; otherwise a copy takes the new fields over
  // the old ones. The given lists aren't changed.
  const changed = <Row extends ChatRow>(rows: Row[]) =>
    rows.flatMap(row => (identityOf(nameOf(row)) !== identityOf(chat) ? row : fields ? { ...row, ...fields } : []))
  return { t1: changed(lists.t1), a1: changed(lists.a1), c1: changed(lists.c1) }
}

/**
 * 'unanswered' asks for exactly false: a row that doesn't tell who wrote last is left out, as is
 * one with an empty preview.
 */
const FILTERS = {
  all: () => true,
  unread: ({ unread = 0, unreadMark }) => unread > 0 || !!unreadMark,
  unanswered: ({ lastFromMe, preview }) => lastFromMe === false && !!preview,
} satisfies Record<string, (row: ChatRow) => boolean>

export type ChatFilter = keyof typeof FILTERS

/** Chats without a message go last. */
const timeOf = ({ time }: ChatRow): number => toMs(time ?? 0) || 0

interface Section {
  title: string
  rows: (ChatRow | MessageHit)[]
}

export function sectionsOf(
  { t1, a1, c1 }: ChatLists,
  filter: ChatFilter,
  query: string,
  hits: MessageHit[],
): Section[] {
  const term = folded(query.trim())
  // The filter and the query must both pass; an empty term is contained in any text and lets all
  // through. Pinned chats come first, then the newest, and equal ones keep the order meetings,
  // communities, direct. Sorting in place is harmless, since the spread and the filters have made
  // a new array.
  const rows = [...a1, ...c1, ...t1]
    .filter(FILTERS[filter])
    .filter(row => [nameOf(row).name, row.preview].some(text => folded(text ?? '').includes(term)))
    .sort((a, b) => Number(!!b.pinned) - Number(!!a.pinned) || timeOf(b) - timeOf(a))
  const isDirect = (row: ChatRow) => nameOf(row).kind === 'direct'

  // A search puts all kinds of chats into one section, with the found messages after them; the
  // chat filter isn't applied to those messages. Without a term the chats are split in two, each
  // part keeping the order sorted above.
  const sections = term
    ? [
        { title: 'ЧАТЫ', rows },
        { title: 'СООБЩЕНИЯ', rows: hits },
      ]
    : [
        { title: 'Встречи', rows: rows.filter(row => !isDirect(row)) },
        { title: 'Личные', rows: rows.filter(isDirect) },
      ]
  return sections.filter(section => section.rows.length > 0)
}
