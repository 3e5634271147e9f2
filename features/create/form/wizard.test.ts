/*
 * Drives the creation wizard as plain records, with no screen rendered. A test builds a wizard or
 * a form, passes patches through the same moves that the screen uses, and reads the form, step or
 * error that comes out. Because each move returns a new record, one wizard can be the start of
 * several expectations. The tests go from the checks before publishing, through seats, dates and
 * stays, to what an address may prefill and when a typed place still counts as the picked one.
 */
import { defaultWhen, pickOf } from '@/lib/activities/create/times'
import type { PersonBasics } from '@/lib/records'
import { NO_BOOKING } from '@/lib/trips/plan'
import { activityOf } from '@/test/activity'

import { BLANK_FORM, type FormPatch, pickedPlace, storedPlace, typedPlace, writtenIn } from './activityForm'
import { publishError } from './checks'
import { newForm, readOpening } from './opening'
import { chosenWhen } from './when'
import { changed, isPhrase, openWizard, steppedOn, type Wizard } from './wizard'

/**
 * Fills what the checks of a meeting ask for. The year is far ahead so that the start does not
 * count as past.
 */
const READY: FormPatch = { title: 'Кофе', place: 'Парк', day: '2099-03-14', time: { h: 19, m: 0 } }
/**
 * Holds a start only, so that spreading it over READY leaves the title and the place filled.
 */
const PAST = { day: '2020-03-14', time: { h: 9, m: 0 } }
const LEG = {
  ...NO_BOOKING,
  key: '1',
  kind: 'train',
  fromTitle: '',
  toTitle: '',
  reference: '001Г',
  departAt: '',
} as const

/**
 * Stands on a step with READY filled in and the patch laid over it. With stepsAsked true this is
 * no phrase, so changes are held to the checks of the step and the start is not replaced.
 */
const onStep = (step: Wizard['step'], patch: FormPatch): Wizard => ({
  ...openWizard({}, { form: BLANK_FORM }),
  form: { ...BLANK_FORM, ...READY, ...patch },
  stepsAsked: true,
  step,
})

// The first step with a problem wins: without a place and a time the host lands on «Время», which
// comes before «Место». A lone space counts as empty. June 12 is 90 days after March 14, so that
// trip has 91 days with both ends counted, one too many.
test.each<[FormPatch, string, string]>([
  [{ title: ' ', place: '', day: null }, 'Основное', 'Заполните обязательные поля: название, место и дату.'],
  [{ place: '', time: null }, 'Время', 'Заполните обязательные поля: место и время.'],
  [{ place: ' ' }, 'Место', 'Заполните поле: место.'],
  [PAST, 'Время', 'Нельзя создать встречу в прошлом — выберите дату и время в будущем.'],
  [{ type: 'trip' }, 'Время', 'Выберите дату возвращения.'],
  [{ type: 'trip', endDay: '2099-06-12' }, 'Время', 'Поездка не может длиться больше 90 дней.'],
  [{ type: 'trip', endDay: '2099-03-16', draftLegs: [LEG] }, 'Маршрут', 'Отрезок не дописан: укажите, откуда и куда.'],
])('publishing %j goes back to %s', (patch, step, message) => {
  expect(publishError(onStep('Доступ', patch).form, false)).toMatchObject({ step, message })
})

test('an edit keeps a start that has passed, but moves none into the past', () => {
  // Built from local parts, where month 2 is March, so that it equals PAST in any time zone.
  // startOf then returns the stored moment itself.
  const stored = activityOf({ startsAt: new Date(2020, 2, 14, 9).toISOString() })
  const { form } = onStep('Время', { ...PAST, stored })
  expect(publishError(form, false)).toBeNull()
  // 10:00 on the same day is no longer the stored start, so it is judged as a move, with words of
  // its own.
  expect(publishError({ ...form, time: { h: 10, m: 0 } }, false)?.message).toMatch(
    /^Нельзя перенести встречу в прошлое/,
  )
})

test('a phrase needs neither a title nor a place', () => {
  // The second argument says that the form is published as a phrase.
  expect(publishError({ ...BLANK_FORM, ...READY, title: '', place: '' }, true)).toBeNull()
})

test('a check goes once it is met, a failure stays', () => {
  const stopped = steppedOn(onStep('Время', PAST))
  expect(stopped).toMatchObject({ step: 'Время', showErrors: true, error: { sticky: false } })
  // A new title does not help here: the step is checked again, and its start is still in the past.
  expect(changed(stopped, { title: 'Чай' }).error).not.toBeNull()
  expect(changed(stopped, READY)).toMatchObject({ showErrors: false, error: null })
  // The phrase can do without a place.
  expect(changed({ ...stopped, stepsAsked: false, step: 'Место' }, { place: '' }).error).toBeNull()
  // Although READY meets every check of the step, a sticky error is not cleared by a change.
  expect(changed({ ...stopped, error: { message: 'Нет связи', sticky: true } }, READY).error).not.toBeNull()
})

const [ANYA, KATYA, LEV, VERA] = ['anya', 'katya', 'lev', 'vera'].map(id => ({ id, name: id }) as PersonBasics)
const NAMED = { invitees: [ANYA!, KATYA!, LEV!] }
const CONTACT = { id: 'tel:+71', name: 'Оля', phone: '+71' } as const

// Each row gives the form as opened, the patch and the seats expected. The host takes one seat:
// with three friends the 4 offered are just enough, a fourth makes 5, and six ids make 7. A
// hundred ids would need 101, but 100 is the most. Capacity 0 means no limit, so it is not raised.
test.each<[string, FormPatch, FormPatch, number]>([
  ['three friends leave the seats as they are', {}, NAMED, 4],
  ['a fourth gets one, too', {}, { invitees: [...NAMED.invitees, VERA!] }, 5],
  ['also by phone', NAMED, { phoneInvitees: [CONTACT] }, 5],
  ['also as a helper', NAMED, { helpers: [{ user: VERA!, role: 'admin' }] }, 5],
  ['a friend who helps takes one seat', NAMED, { helpers: [{ user: LEV!, role: 'admin' }] }, 4],
  ['also from the address', { inviteIds: [...'abcdef'] }, {}, 7],
  ['the form has no more than it offers', {}, { inviteIds: Array.from({ length: 100 }, (_, id) => `${id}`) }, 100],
  ['what the host has set stays', { capacity: 3, seatsTouched: true }, NAMED, 3],
  ['no limit stays', { capacity: 0 }, NAMED, 0],
  ['an edited meeting keeps its seats', { capacity: 3, stored: activityOf() }, NAMED, 3],
])('seats for those who are called: %s', (_name, opened, patch, seats) => {
  const wizard = openWizard({}, { form: { ...BLANK_FORM, ...opened } })
  expect(changed(wizard, patch).form.capacity).toBe(seats)
})

// Seats are counted from offeredSeats, which stays at 4 from the opening on, and not from the 5
// that the fourth friend brought.
test('whoever is taken off the list again leaves no seat to strangers', () => {
  const called = changed(openWizard({}, { form: BLANK_FORM }), { invitees: [...NAMED.invitees, VERA!] })
  expect(changed(called, NAMED).form.capacity).toBe(4)
})

test('a start that passes the last day clears it', () => {
  const trip = onStep('Время', { type: 'trip', endDay: '2099-03-16' })
  // A last day equal to the first is allowed and makes a trip of one day.
  expect(changed(trip, { day: '2099-03-16' }).form.endDay).toBe('2099-03-16')
  expect(changed(trip, { day: '2099-03-17' }).form.endDay).toBeNull()
})

test('a new stay moves with its trip, a stored one keeps its days', () => {
  const days = { address: null, checkIn: '2099-03-14', checkOut: '2099-03-16' }
  const draftStays = [
    { key: '1', title: 'Хостел', ...days },
    { key: '2', id: '2', title: 'У Арама', ...days },
  ]
  const trip = onStep('Время', { type: 'trip', endDay: '2099-03-16', draftStays })
  // The first change passes the last day, March 16, and clears it, so the stays wait with their
  // old dates. Once the second sets March 22, the stay without an id takes both new days.
  const moved = changed(changed(trip, { day: '2099-03-20' }), { endDay: '2099-03-22' })
  expect(moved.form.draftStays).toMatchObject([{ checkIn: '2099-03-20', checkOut: '2099-03-22' }, days])
})

test('only with a place does a start from the address keep to opening hours', () => {
  const opening = { startsAt: '2099-03-14T12:00:00.000Z' }
  // Read through pickOf because the address gives a moment in UTC, while the form holds a day and
  // a time of the device.
  const slot = pickOf(opening.startsAt)
  expect(newForm(opening, {})).toMatchObject({ ...slot, suggestedSlot: null })
  expect(newForm({ ...opening, place: 'Кафе' }, {}).suggestedSlot).toEqual(slot)
})

test('a trip keeps a start held from earlier; the phrase, once it is back, replaces one that has passed', () => {
  const opening = { type: 'trip' }
  const trip = openWizard(opening, { form: newForm(opening, PAST) })
  // A trip is no phrase, so openWizard leaves even a past start alone. The change to coffee makes
  // it one, and only then is the start renewed.
  expect([isPhrase(trip), trip.form.day]).toEqual([false, PAST.day])
  const coffee = changed(trip, { type: 'coffee' })
  expect([isPhrase(coffee), coffee.form.day]).toEqual([true, defaultWhen().day])
})

test('a start chosen in place of the address’s outlasts a detour through the trip', () => {
  const opening = { startsAt: '2099-03-14T12:00:00.000Z' }
  // chosenWhen sets whenTouched. On the way back from the trip that flag keeps the address, with
  // its March 14, from being applied again.
  const chosen = changed(openWizard(opening, { form: newForm(opening, {}) }), chosenWhen({ day: '2099-03-20' }))
  const back = changed(changed(chosen, { type: 'trip' }), { type: 'coffee' })
  expect(back.form.day).toBe('2099-03-20')
})

test('what an address says in a way that cannot be read counts as missing', () => {
  // Every plain object inherits «constructor», so a careless lookup of the type would find
  // something. The place is a list, the latitude lacks a usable longitude, and the ids are only
  // blanks around a comma.
  const params = { type: 'constructor', place: ['а', 'б'], lat: '55', lng: 'x', startsAt: 'завтра', inviteIds: ' , ' }
  expect(newForm(readOpening(params), {})).toEqual(BLANK_FORM)
})

// A number out of range is dropped, not brought to the nearest limit: 101 gives the seats of a
// blank form, not 100.
test.each([
  ['-3', BLANK_FORM.capacity],
  ['2.5', BLANK_FORM.capacity],
  ['101', BLANK_FORM.capacity],
  ['2', 2],
  ['100', 100],
])('an address with %s seats opens a form with %i', (capacity, seats) => {
  expect(newForm({ capacity }, {}).capacity).toBe(seats)
})

test('a place counts as written only when it was typed, not when it came from the map', () => {
  const wordsWith = (place: FormPatch) => writtenIn({ ...BLANK_FORM, ...place })
  expect(wordsWith(pickedPlace({ name: 'Парк', lat: 55.7, lng: 37.6 }))).toEqual(writtenIn(BLANK_FORM))
  expect(wordsWith(typedPlace('Парк')(BLANK_FORM))).not.toEqual(writtenIn(BLANK_FORM))
})

const POINT = { lat: 55.7, lng: 37.6 }
const HOME = { ...POINT, name: 'У Маши дома', userPlaceId: 'home' }
const PARK = { ...POINT, name: 'Парк Горького', id: 'park' }

// The texts are typed one after another. The link survives a shortened name and a change of case,
// but not an emptied field, even if the full name follows. An addition needs a separator, and a
// number in it needs a word such as «вход» or «этаж»: a bare 9 or a street with a 3 means another
// place.
test.each([
  [HOME, ['У Маши дома, 4 этаж'], true],
  [HOME, ['У Маши', 'у маши дома (домофон 12)'], true],
  [HOME, ['', 'У Маши дома'], false],
  [HOME, ['У Маши дома культуры'], false],
  [PARK, ['Парк Горького, у фонтана'], true],
  [PARK, ['Парк Горького, 9'], false],
  [PARK, ['Парк Горького, вход 5'], true],
  [PARK, ['Парк Горького (у входа №5, на 2-м этаже, эт. 3)'], true],
  [PARK, ['Парк Горького, Столярный 3'], false],
  [PARK, ['Парк Горького, вокзал 3'], false],
  [PARK, ['Парк Горького, 24 подъезд 2'], false],
])('%j, after which the host types %j, is still that place: %s', (place, texts, isStill) => {
  // Each typed text has to see the form that the one before it left, since typedPlace judges by
  // the link still held there.
  const form = texts.reduce((typed, text) => ({ ...typed, ...typedPlace(text)(typed) }), {
    ...BLANK_FORM,
    ...pickedPlace(place),
  })
  const { placeCoords, placeId, userPlaceId } = isStill ? pickedPlace(place) : BLANK_FORM
  expect(form).toMatchObject({ place: texts.at(-1), placeCoords, placeId, userPlaceId })
})

// A stored name may already carry an addition, which another can replace. In «Покровка, 29» the
// number belongs to the place itself, so typing over it loses the point.
test.each([
  [{ ...HOME, name: 'У Маши дома, 4 этаж' }, 'У Маши дома, 5 этаж', true],
  [{ ...PARK, name: 'Парк Горького (у фонтана)' }, 'Парк Горького, у входа', true],
  [{ ...POINT, name: 'Покровка, 29' }, 'Покровка, у метро', false],
])('a stored meeting at %j is still there after the host types %j: %s', (place, text, isStill) => {
  const { placeCoords } = typedPlace(text)({ ...BLANK_FORM, ...storedPlace(place) }) as FormPatch
  expect(placeCoords).toEqual(isStill ? POINT : null)
})
