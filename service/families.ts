/** The families of calls, each in a folder of its own: their routes, and their share of the sample world. */
import { authRoutes } from './account/authRoutes'
import { meRoutes } from './account/routes'
import { organisingRoutes } from './activities/organisingRoutes'
import { activityRoutes } from './activities/routes'
import { addComingMeetings } from './activities/sample/comingMeetings'
import { addPastMeetings } from './activities/sample/pastMeetings'
import { afterRoutes } from './after/routes'
import { addPromises } from './after/sample'
import { appRoutes } from './app/routes'
import { billRoutes } from './bills/routes'
import { addBills } from './bills/sample'
import { settlingRoutes } from './bills/settlingRoutes'
import { messageRoutes } from './chats/messageRoutes'
import { chatRoutes } from './chats/routes'
import { addChats } from './chats/sample/chats'
import { memberRoutes } from './communities/memberRoutes'
import { postRoutes } from './communities/postRoutes'
import { communityRoutes } from './communities/routes'
import { addCommunities } from './communities/sample'
import { addPosts } from './communities/samplePosts'
import type { Routes } from './core/routing'
import { discoveryRoutes } from './discovery/routes'
import { locationRoutes } from './location/routes'
import { addWalkers } from './location/sample'
import { newsFileRoutes } from './news/fileRoutes'
import { newsRoutes } from './news/routes'
import { addNews } from './news/sample'
import { liveRoutes } from './notifications/liveRoutes'
import { notificationRoutes } from './notifications/routes'
import { addInbox } from './notifications/sample'
import { peopleRoutes } from './people/routes'
import { addPeople } from './people/sample'
import { placeListRoutes } from './places/listRoutes'
import { placeMarkRoutes } from './places/markRoutes'
import { myPlaceRoutes } from './places/myPlaceRoutes'
import { placeRoutes } from './places/routes'
import { addPlaceLists } from './places/sample/lists'
import { addMyPlaces } from './places/sample/myPlaces'
import { addPlaceNotes } from './places/sample/placeNotes'
import { addPlaces } from './places/sample/places'
import { tripRoutes } from './trips/routes'
import { uploadRoutes } from './uploads/routes'
import { addPictures } from './uploads/sample'
import { emptyRecords, type World } from './world'

export const ROUTES: Routes[] = [
  authRoutes,
  meRoutes,
  uploadRoutes,
  liveRoutes,
  notificationRoutes,
  appRoutes,
  activityRoutes,
  organisingRoutes,
  afterRoutes,
  billRoutes,
  settlingRoutes,
  tripRoutes,
  locationRoutes,
  discoveryRoutes,
  peopleRoutes,
  placeRoutes,
  placeMarkRoutes,
  placeListRoutes,
  myPlaceRoutes,
  communityRoutes,
  memberRoutes,
  postRoutes,
  chatRoutes,
  messageRoutes,
  newsRoutes,
  newsFileRoutes,
]

/** Each may lean on those before it. */
const SAMPLES: ((world: World) => void)[] = [
  addPictures,
  addPeople,
  addPlaces,
  addMyPlaces,
  addCommunities,
  addPosts,
  addPastMeetings,
  addComingMeetings,
  addWalkers,
  addPlaceNotes,
  addPlaceLists,
  addChats,
  addBills,
  addPromises,
  addInbox,
  addNews,
]

/** Forgets everything that happened and begins again around the present moment. */
export function fillWorld(world: World): void {
  Object.assign(world, emptyRecords(world))
  for (const addSample of SAMPLES) addSample(world)
}
