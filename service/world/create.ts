/** Fills a world: empty records first, then the sample people and everything between them. */
import { realChance, repeatableChance } from '../ids'
import { addBills } from './bills'
import { addChats } from './chats'
import { addComingMeetings } from './comingMeetings'
import { addCommunities } from './communities'
import { addInbox } from './inbox'
import { addMyPlaces } from './myPlaces'
import { addPastMeetings } from './pastMeetings'
import { addPeople } from './people'
import { addPictures } from './pictures'
import { addPlaceNotes } from './placeNotes'
import { addPlaces } from './places'
import type { Records, World } from './world'

const emptyRecords = ({ clock, repeatable }: Surroundings): Records => ({
  chance: repeatable ? repeatableChance() : realChance,
  passedUntil: clock.now(),
  accounts: new Map(),
  signInCodes: new Map(),
  codesSent: new Map(),
  circleLinks: [],
  reports: [],
  activities: new Map(),
  activeSeries: new Set(),
  inviteCodes: new Map(),
  bills: new Map(),
  chats: new Map(),
  communities: new Map(),
  places: new Map(),
  placeNotes: new Map(),
  myPlaces: new Map(),
  files: new Map(),
  inbox: [],
  pushTokens: new Map(),
  pushes: [],
  androidRelease: null,
  analytics: [],
  pages: new Map(),
})

type Surroundings = Pick<World, 'clock' | 'seals' | 'log' | 'repeatable'>

export function createWorld(surroundings: Surroundings): World {
  const world: World = {
    ...surroundings,
    ...emptyRecords(surroundings),
    sockets: new Set(),
    socketsSilent: false,
  }
  fillWorld(world)
  return world
}

/** Forgets everything that happened and begins again around the present moment. */
export function fillWorld(world: World): void {
  Object.assign(world, emptyRecords(world))
  addPictures(world)
  addPeople(world)
  addPlaces(world)
  addMyPlaces(world)
  addCommunities(world)
  addPastMeetings(world)
  addComingMeetings(world)
  addPlaceNotes(world)
  addChats(world)
  addBills(world)
  addInbox(world)
}
