/*
 * Pins down what the creation form says and sends for fields left open: the hint text, the place
 * of a meeting made from a phrase, and whether a blank place is accepted.
 */
import { defaultsHint, phrasePlan, placeRule } from './defaults'

test.each([
  [{ when: true, seats: true }, 'Заполнили за вас: вечер, 4 места — можно не менять'],
  [
    { when: true, whenWord: 'время в часы работы', seats: false },
    'Заполнили за вас: время в часы работы — можно не менять',
  ],
  [{ when: false, seats: false }, null],
])('the hint on untouched fields: %#', (untouched, hint) => {
  // The count is 4 in each case, so it shows up in the hint only when `seats` says the field is
  // untouched.
  expect(defaultsHint({ ...untouched, seatsCount: 4 })).toBe(hint)
})

test('a meeting without a place gets a rough point, never the exact one of the user', () => {
  const cityCenter = { lat: 54.1931, lng: 37.6173, source: 'directory' }
  const fallback = { lat: 55.75583, lng: -37.61729 }
  expect(phrasePlan({ place: ' Кафе ', cityCenter, fallback })).toEqual({
    placeTbd: false,
    place: 'Кафе',
    coords: null,
  })
  // The city centre goes out unrounded but without its `source`; a leftover field would fail the
  // comparison.
  expect(phrasePlan({ place: ' ', cityCenter, fallback }).coords).toEqual({ lat: 54.1931, lng: 37.6173 })
  // The fallback may be where the user stands, so it is rounded to hundredths: 55.75583 becomes
  // 55.76.
  expect(phrasePlan({ place: '', fallback }).coords).toEqual({ lat: 55.76, lng: -37.62 })
  expect(phrasePlan({ place: '' })).toEqual({ placeTbd: true, place: 'Место уточним в чате', coords: null })
})

test.each([
  ['written', { place: 'Кафе', wasTbd: true }, { valid: true, tbd: false, sendPlace: true }],
  ['blank in the phrase', { phrase: true, wasTbd: true }, { valid: true, tbd: true, sendPlace: true }],
  ['blank while it is still to be agreed', { wasTbd: true }, { valid: true, tbd: false, sendPlace: false }],
  ['deleted', {}, { valid: false, tbd: false, sendPlace: true }],
])('a place %s', (_name, field, rule) => {
  expect(placeRule({ place: ' ', phrase: false, editing: true, wasTbd: false, ...field })).toEqual(rule)
})
