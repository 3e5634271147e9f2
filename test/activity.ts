import type { Activity, ActivityMember } from '@/lib/records'

/** A coming coffee with free seats that the viewer has no tie to. */
export const activityOf = (fields: Partial<Activity> = {}): Activity => ({
  id: 'activity',
  type: 'coffee',
  title: 'Кофе',
  interestTags: [],
  startsAt: new Date(Date.now() + 3_600_000).toISOString(),
  place: 'Кафе',
  placeTbd: false,
  lat: 55.7558,
  lng: 37.6173,
  requiresApproval: false,
  capacity: 4,
  goingCount: 1,
  host: { id: 'host', name: 'Аня', initials: 'А', colorHex: '#101010', organizerLevel: 0 },
  trackingEnabled: false,
  ...fields,
})

/** Somebody who goes, named after their id. The id "host" is that of the host above. */
export const memberOf = (id: string, fields: Partial<ActivityMember> = {}): ActivityMember => ({
  id,
  name: `Гость-${id} Фамилия`,
  initials: 'ГФ',
  colorHex: '#101010',
  ...fields,
})
