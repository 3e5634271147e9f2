/*
 * Checks which fixes are kept, why the others are dropped, and which speed and heading are stored.
 * Most fixes are placed by seconds and metres from one fixed point, so each case shows the gap and
 * the distance that decide it.
 */
import { pointAway } from '@/lib/geo/geometry'
import { fixAt } from '@/test/phoneLocation'

import { CADENCES } from './cadence'
import { judgeFixes } from './fixes'

const LAST = { lat: 55.75, lng: 37.6, at: 1_000_000 }

const fixAfter = (seconds: number, meters: number, accuracy?: number) =>
  fixAt(pointAway(LAST, meters, 0), LAST.at + seconds * 1000, { accuracy })

test.each([
  ['a step', fixAfter(10, 80, 20), undefined],
  ['too short a step', fixAfter(10, 60), 'still'],
  ['a step within its own accuracy', fixAfter(10, 120, 130), 'still'],
  ['an older fix at the same spot', fixAfter(-10, 0), 'still'],
  ['a jump', fixAfter(10, 1000), 'speed'],
  ['a far fix of the same moment', fixAfter(0, 1000), undefined],
  ['the same spot just within four minutes', fixAfter(239, 0), 'still'],
  ['the same spot after four minutes', fixAfter(240, 0), undefined],
  ['any distance after four minutes', fixAfter(240, 90_000), undefined],
  ['the worst accuracy that counts', fixAfter(300, 0, 500), undefined],
  ['a worse one', fixAfter(300, 0, 501), 'accuracy'],
])('%s', (_name, fix, flaw) => {
  const { dropped } = judgeFixes([fix], LAST, CADENCES.meet)
  // A single fix has at most one flaw, so the first count above zero names it; undefined means it
  // was kept.
  expect(Object.entries(dropped).find(([, count]) => count > 0)?.[0]).toBe(flaw)
})

test('a fix is measured against the last accepted one of its own batch', () => {
  // The second fix is only 40 m past the accepted one at 80 m and is dropped; the third, 80 m past
  // it, is kept.
  const { accepted, last } = judgeFixes([fixAfter(10, 80), fixAfter(20, 120), fixAfter(30, 160)], LAST, CADENCES.meet)
  expect(accepted.map(({ recordedAt }) => recordedAt - LAST.at)).toEqual([10_000, 30_000])
  expect(last?.at).toBe(LAST.at + 30_000)
})

test.each([
  [
    { speed: 0, heading: 0 },
    { speedMs: 0, headingDeg: 0 },
  ],
  [
    { speed: 60, heading: -1 },
    { speedMs: null, headingDeg: null },
  ],
])('%o is kept as %o', (told, kept) => {
  expect(judgeFixes([fixAt(LAST, 1.6, told)], null, CADENCES.meet).accepted).toMatchObject([{ ...kept, recordedAt: 2 }])
})
