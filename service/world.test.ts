import { DAY_MS, HOUR_MS } from '@/lib/durations'
import type { Activity, Place } from '@/lib/records'

import { meetingId, type MeetingKey } from './activities/sample/meetings'
import { placeId } from './places/sample/places'
import { useService } from './testing'

const service = useService()

const phaseOf = async (key: MeetingKey) => {
  const { activity } = await service.act<{ activity: Activity }>('masha', `GET /activities/${meetingId(key)}`)
  const hoursAhead = (Date.parse(activity.startsAt) - service.now()) / HOUR_MS
  return activity.status === 'upcoming' && hoursAhead < 24 ? 'eve' : activity.status
}

test('whatever the hour and the weekday, there is something of each kind to see', async () => {
  const monday = Date.parse('2026-03-09T00:10:00.000Z')
  for (let moment = monday; moment < monday + 7 * DAY_MS; moment += 5 * HOUR_MS) {
    service.reset(moment)
    const place = (key: 'chai' | 'glina' | 'gorky') => service.act<Place>('masha', `GET /places/${placeId(key)}`)
    const now = new Date(moment).toISOString()
    expect({
      now,
      phases: await Promise.all((['kofe', 'sad', 'obed', 'nastolki', 'sobaki'] as const).map(phaseOf)),
      masha: await service.act<object>('masha', 'GET /me/debriefs'),
      lev: await service.act<object>('lev', 'GET /me/debriefs'),
      open: [(await place('chai')).openNow, (await place('glina')).openNow, (await place('gorky')).openNow],
    }).toMatchObject({
      now,
      phases: ['eve', 'ongoing', 'completed', expect.stringMatching('eve|upcoming'), 'cancelled'],
      masha: { suggested: { id: meetingId('obed') } },
      lev: { blocking: { id: meetingId('seans') } },
      open: [true, false, true],
    })
  }
})
