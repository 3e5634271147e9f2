/**
 * Screens that are still being written. Whatever leads to one stays out of sight until it stands;
 * its entry here goes with it.
 */
export const READY = {
  create: false,
  map: false,
  chat: false,
  communities: false,
  circle: false,
  profiles: false,
  joinRequests: false,
  debrief: false,
  places: false,
  members: false,
  invite: false,
  team: false,
  checkIn: false,
  liveMap: false,
  bills: false,
  reports: false,
} as const satisfies Record<string, boolean>
