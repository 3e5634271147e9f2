/** Everything the service remembers. It lives in memory; each family of calls reads and changes it directly. */
import { accountRecords } from './account/records'
import { activityRecords } from './activities/records'
import { afterRecords } from './after/records'
import { appRecords } from './app/records'
import { billRecords } from './bills/records'
import { chatRecords } from './chats/records'
import { communityRecords } from './communities/records'
import type { Clock } from './core/clock'
import { realChance, repeatableChance, type Seals } from './core/ids'
import { newsRecords } from './news/records'
import { notificationRecords, type OpenSocket } from './notifications/records'
import { peopleRecords } from './people/records'
import { placeRecords } from './places/records'
import { uploadRecords } from './uploads/records'

/** What a world is given, and what outlives a reset. */
interface Surroundings {
  clock: Clock
  /** Ids and codes come in the same order after each reset. */
  repeatable: boolean
  seals: Seals
  /** Prints a line for the developer. */
  log: (line: string) => void
}

/** What the service knows before anything has happened; a reset replaces all of it. */
export const emptyRecords = ({ clock, repeatable }: Surroundings) => ({
  chance: repeatable ? repeatableChance() : realChance,
  /** Everything due until then is done. */
  passedUntil: clock.now(),
  /** The rest of lists that were given out page by page. */
  pages: new Map<string, string[]>(),
  ...accountRecords(),
  ...activityRecords(),
  ...afterRecords(),
  ...appRecords(),
  ...billRecords(),
  ...chatRecords(),
  ...communityRecords(),
  ...newsRecords(),
  ...notificationRecords(),
  ...peopleRecords(),
  ...placeRecords(),
  ...uploadRecords(),
})

export interface World extends Surroundings, ReturnType<typeof emptyRecords> {
  sockets: Set<OpenSocket>
  /** Tests can make them send nothing. */
  socketsSilent: boolean
}

export const emptyWorld = (surroundings: Surroundings): World => ({
  ...surroundings,
  ...emptyRecords(surroundings),
  sockets: new Set(),
  socketsSilent: false,
})
