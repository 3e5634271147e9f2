import { MINUTE_MS } from '@/lib/durations'

import { found } from '../../core/refusals'
import { addAccount } from '../../people/add'
import type { World } from '../../world'
import { newMembership } from '../add'

const NAMES = ['Анна', 'Борис', 'Вера', 'Константин', 'Глеб', 'Екатерина', 'Ян']

/** For long lists: new people who go to a meeting or have asked to, whatever its seats allow. */
export function addManyGuests(world: World, activityId: string, count: number, status: 'joined' | 'pending'): void {
  const { members } = found(world.activities.get(activityId), 'Нет такой встречи')
  for (let index = 0; index < count; index += 1) {
    const { id } = addAccount(world, {
      email: `guest${world.accounts.size}@example.com`,
      firstName: NAMES[index % NAMES.length]!,
      lastName: `Гость ${index + 1}`,
      profileComplete: true,
    })
    members.set(id, newMembership({ status, since: world.clock.now() - (count - index) * MINUTE_MS }))
  }
}
