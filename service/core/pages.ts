/** Long lists, given out page by page. */
import type { Page } from '@/lib/records'

import type { World } from '../world'
import { invalid } from './refusals'

const PAGE_SIZE = 20

export interface PageQuery {
  cursor?: string
  limit?: number
}

/**
 * A page of the records that `listIds` names. The whole order is kept from the first page on, so that records which
 * appear or move meanwhile make no later page skip or repeat others; those that have gone by then are left out.
 */
export function pageOf<Stored, Shown>(
  world: World,
  { cursor, limit = PAGE_SIZE }: PageQuery,
  records: Map<string, Stored>,
  listIds: () => string[],
  show: (record: Stored) => Shown,
): Page<Shown> {
  const [listId = '', from = '0'] = cursor?.split('.') ?? []
  const ids = cursor ? world.pages.get(listId) : listIds()
  if (!ids) throw invalid('Список устарел, обновите его')

  const start = Number(from)
  const end = start + Math.min(limit, PAGE_SIZE)
  const items = ids
    .slice(start, end)
    .map(id => records.get(id))
    .filter(record => record !== undefined)
    .map(show)
  if (end >= ids.length) return { items, nextCursor: null }

  const keptId = listId || world.chance.id()
  world.pages.set(keptId, ids)
  return { items, nextCursor: `${keptId}.${end}` }
}
