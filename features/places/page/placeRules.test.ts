/*
 * Pins down, with tables of examples, how ids are told apart and which links count as profiles.
 */
import { instagramNick } from './instagram'
import { idKind } from './resolvePlace'

// The first two rows differ in case alone: capitals fail the meeting's pattern, and 36 characters
// are enough for a provider's.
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
