import { dwellLabel, statsLine } from '../history/placeHistory'
import { directionsLink } from '../route/directions'
import { instagramNick } from './instagram'
import { idKind } from './resolvePlace'

test.each([
  ['0b9f2c1e-5d1a-4c7e-8a55-0123456789ab', 'activity'],
  ['0B9F2C1E-5D1A-4C7E-8A55-0123456789AB', 'provider'],
  ['ChIJ_abcdefghijklmnopq', 'provider'],
  ['1a2b3c4d', 'other'],
])('%s is an id of the kind %s', (id, kind) => expect(idKind(id)).toBe(kind))

test.each([
  ['HTTP://WWW.Instagram.com/glina.msk/?hl=ru', 'glina.msk'],
  ['https://instagram.com/p/abc', null],
  ['https://instagram.com.evil.example/glina', null],
])('the nick of %s is %s', (link, nick) => expect(instagramNick(link)).toBe(nick))

test.each([
  [null, null],
  [-5, null],
  [29, '0 мин'],
  [90, '2 мин'],
  [3600, '1 ч'],
  [5430, '1 ч 31 мин'],
])('a stay of %s seconds reads %s', (seconds, label) => expect(dwellLabel(seconds)).toBe(label))

test('without measured stays the line ends after the visits', () => {
  expect(statsLine({ people: 1, visits: 21, avgDwellSeconds: null, measuredVisits: 0 })).toBe(
    '1 человек · 21 посещение',
  )
})

test('directions lead to the point, else to the name', () => {
  expect(directionsLink('walking', { lat: 55.76, lng: 37.6 }, 'Кафе')).toMatch(
    /destination=55.76,37.6&travelmode=walking$/,
  )
  expect(directionsLink('driving', null, 'A&B')).toMatch(/destination=A%26B&/)
})
