/** Promises of the sample world: of both directions, written down by either side, open and closed. */
import type { PromiseStatus, PromiseWrite } from '@/lib/records'

import { meetingId, type MeetingKey } from '../activities/sample/meetings'
import { idFor } from '../core/ids'
import { personId, type PersonKey } from '../people/sample'
import type { World } from '../world'
import { writePromise } from './promises'

/**
 * The status comes last because it is optional: an entry that leaves it out becomes 'pending' in
 * addPromises.
 */
type Sample = [
  meeting: MeetingKey,
  writer: PersonKey,
  direction: PromiseWrite['direction'],
  others: PersonKey[],
  text: string,
  status?: PromiseStatus,
]

/** The oldest first. */
const PROMISES: Sample[] = [
  ['partiya', 'oleg', 'received', ['masha'], 'Купить дополнение про Европу', 'declined'],
  ['hleb', 'katya', 'given', ['masha'], 'Поделюсь закваской', 'done'],
  ['galereya', 'masha', 'given', ['vera', 'sonya', 'anya'], 'Пришлю лекцию о Врубеле'],
  ['galereya', 'masha', 'received', ['anya'], 'Пришлёт фото с моста'],
  ['vchera', 'ilya', 'received', ['masha'], 'Принести «Диксит» в следующий раз'],
  ['vchera', 'katya', 'given', ['masha', 'polina'], 'Найду рецепт того печенья'],
]

/**
 * The sample meetings must already be in the world, because the lookup below is asserted to
 * succeed.
 */
export function addPromises(world: World): void {
  let made = 0
  // Numbers the ids as 'promise 1', 'promise 2' and so on, so they stay the same from one start to
  // the next. They follow the order of PROMISES: an entry put in the middle shifts the ids of
  // those after it.
  const lastingId = () => idFor(`promise ${(made += 1)}`)
  for (const [meeting, writer, direction, others, text, status = 'pending'] of PROMISES) {
    const activity = world.activities.get(meetingId(meeting))!
    const write = { direction, userIds: others.map(personId), text }
    // The status is set afterwards, on the objects that writePromise returns, since the write
    // itself has no field for it.
    for (const promise of writePromise(world, activity, personId(writer), write, lastingId)) promise.status = status
  }
}
