/**
 * The service may send null in place of a list, or of an entry. That is put right while an answer is parsed, so that no
 * screen and no stored copy ever holds such a null. The names are those of the lists in `lib/records.ts`.
 */

/** Lists that some record always has: null reads as empty. */
const REQUIRED_LISTS = new Set([
  'dayparts',
  'days',
  'incoming',
  'interestTags',
  'inviteIds',
  'items',
  'linked',
  'messages',
  'met',
  'myReviews',
  'options',
  'organizers',
  'outgoing',
  'participants',
  'people',
  'photos',
  'photoUrls',
  'points',
  'promises',
  'receiptUrls',
  'reviews',
  'sharedList',
  'userIds',
])

/** Lists that every record may lack: null reads as absent. */
const OPTIONAL_LISTS = new Set(['hours', 'periods', 'reactions', 'rules'])

/** A reviver for `JSON.parse`. */
export function withoutNullLists(name: string, value: unknown): unknown {
  if (Array.isArray(value) && REQUIRED_LISTS.has(name)) return value.filter(entry => entry !== null)
  if (value !== null) return value
  if (REQUIRED_LISTS.has(name)) return []
  return OPTIONAL_LISTS.has(name) ? undefined : null
}
