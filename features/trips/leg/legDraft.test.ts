import { legWhen } from '@/lib/trips/plan'
import { NEW_LEG, withFlight } from './legDraft'

// Wherever the device is, one of the two lies on another day of its calendar.
test.each([
  ['2026-05-29T10:30:00.000Z', 'Pacific/Kiritimati'],
  ['2026-05-31T10:30:00.000Z', 'Pacific/Pago_Pago'],
])('a looked-up time stays on the day that everybody reads: %s in %s', (departAt, departTz) => {
  const flight = { from: 'А', to: 'Б', time: { hour: 8, minute: 30 } }
  const { departure } = withFlight({ ...NEW_LEG, departure: { departAt, departTz } }, flight)
  expect(legWhen(departure!)).toMatch(/^30 мая.* 08:30$/)
})
