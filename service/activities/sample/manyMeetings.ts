/*
 * Refills the world with dated copies of the open public meetings that the main user has not
 * joined, taking them in turn.
 */
import { DAY_MS } from '@/lib/durations'

import { isoOf } from '../../core/clock'
import { idFor } from '../../core/ids'
import { personId } from '../../people/sample'
import type { World } from '../../world'
import { addActivity } from '../add'
import { isOpen } from '../rules'

/** For long lists: the coming meetings of strangers again and again, each time a day later. */
export function addManyMeetings(world: World, count: number): void {
  const mainUser = personId('masha')
  // Picked before the loop adds copies, so a copy never becomes a model.
  const models = [...world.activities.values()].filter(
    activity => isOpen(world, activity) && activity.visibility === 'public' && !activity.members.has(mainUser),
  )
  for (let index = 0; index < count; index += 1) {
    const model = models[index % models.length]!
    // With 5 models, copies 0 to 4 move by one day and 5 to 9 by two.
    const later = DAY_MS * (1 + Math.floor(index / models.length))
    const { members } = addActivity(world, {
      ...model,
      id: idFor(`many ${index}`),
      title: `${model.title}, встреча ${index + 1}`,
      startsAt: isoOf(Date.parse(model.startsAt) + later),
      endsAt: model.endsAt && isoOf(Date.parse(model.endsAt) + later),
      members: new Map(),
    })
    // Spread, so that changing a copy's membership leaves the model's alone.
    for (const [id, membership] of model.members) members.set(id, { ...membership })
  }
}
