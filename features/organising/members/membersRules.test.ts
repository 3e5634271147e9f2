/*
 * Checks membersView by its finished result. A table covers the title, the button's label and the
 * free-seats face for different activities and viewers; the tests after it cover the order of
 * faces, whom to remind, finished meetings and search. The activities come from activityOf, and
 * each case overrides only the fields it is about.
 */
import type { Activity, ActivityMember } from '@/lib/records'
import { activityOf } from '@/test/activity'

import { membersView } from './membersRules'

/**
 * The name doubles as the id, so a test can pick the viewer by name, and 'host' matches the host
 * of activityOf.
 */
const member = (name: string, fields?: Partial<ActivityMember>): ActivityMember => ({
  id: name,
  name,
  initials: '',
  colorHex: '',
  ...fields,
})

// After the case and the viewer's id come the overridden fields, then the expected title, button
// label and free-seats name. Held seats take room without counting as going: 6 - 3 - 1 leaves 2
// free, while the title still says 3 of 6. An empty override means 4 seats with only the host
// going, hence 3 free.
test.each<[string, string, Partial<Activity>, string, string | undefined, string | undefined]>([
  [
    'two seats left',
    'host',
    { capacity: 6, goingCount: 3, heldSeats: 1 },
    'Кто идёт · 3 из 6',
    'Позвать ещё 2',
    '2 места',
  ],
  ['one seat left', 'host', { goingCount: 3 }, 'Кто идёт · 3 из 4', 'Позвать ещё', '1 место'],
  ['full', 'host', { goingCount: 4 }, 'Кто идёт · 4 из 4', undefined, undefined],
  ['full', 'guest', { goingCount: 4, joined: true }, 'Кто идёт · 4 из 4', 'Позвать одного', undefined],
  ['full', 'passer-by', { goingCount: 4 }, 'Кто идёт · 4 из 4', undefined, undefined],
  ['full', 'helper', { goingCount: 4, myRole: 'organizer' }, 'Кто идёт · 4 из 4', 'Позвать ещё', undefined],
  ['no limit', 'host', { capacity: 0, goingCount: 5 }, 'Кто идёт · 5', 'Позвать ещё', undefined],
  ['no limit and nobody', 'host', { capacity: 0 }, 'Пока никого', 'Скопировать ссылку', undefined],
  ['nobody', 'host', {}, 'Пока никого · 4 места', 'Скопировать ссылку', '3 места'],
  ['nobody, by invitation', 'host', { visibility: 'inviteOnly' }, 'Пока никого · 4 места', 'Позвать лично', '3 места'],
  [
    'by invitation',
    'guest',
    { goingCount: 3, joined: true, visibility: 'inviteOnly' },
    'Кто идёт · 3 из 4',
    undefined,
    '1 место',
  ],
  [
    'cancelled',
    'guest',
    { goingCount: 3, joined: true, status: 'cancelled' },
    'Кто записался · 3 из 4',
    undefined,
    undefined,
  ],
  ['cancelled, nobody', 'host', { status: 'cancelled' }, 'Кто записался · 1 из 4', undefined, undefined],
])('%s, for the %s', (_name, meId, fields, title, dock, freeSeats) => {
  const view = membersView({ activity: activityOf(fields), meId })
  // The face with a `slot` is the one for free seats; undefined means that none was added.
  expect([view.title, view.dock?.label, view.faces.find(({ slot }) => slot)?.name]).toEqual([title, dock, freeSeats])
})

test('the host stands first, and only the owner learns who has not answered', () => {
  const members = [
    member('Анна Петрова', { membershipStatus: 'joined', sharingLocation: true }),
    member('host', { membershipStatus: 'joined' }),
    member('Борис', { membershipStatus: 'confirmed' }),
  ]
  // Without a capacity there is no free-seats face. 13 going is just above the search limit of 12,
  // and 13 less the 3 shown gives `more: 10`.
  const activity = activityOf({ capacity: 0, goingCount: 13 })
  const view = membersView({ activity, members, meId: 'Борис' })
  // The host moves up from second place and counts as confirmed although the status says only
  // joined.
  expect(view.faces.map(({ name, role, confirmed }) => [name, role, confirmed])).toEqual([
    ['host', 'ведёт', true],
    ['Анна', 'на карте', false],
    ['Борис', 'вы', true],
  ])
  expect(view).toMatchObject({ more: 10, canSearch: true, unconfirmed: [] })
  // The same data seen by the owner: Борис has confirmed and the host is left out, so Анна's
  // untouched record remains.
  expect(membersView({ activity, members, meId: 'host' }).unconfirmed).toEqual([members[0]])
})

test.each(['completed', 'cancelled'] as const)('nobody is called to a %s meeting any more', status => {
  // Анна has joined without confirming, so it is the activity's status alone that keeps her out of
  // `unconfirmed`.
  const members = [member('host'), member('Анна', { membershipStatus: 'joined' })]
  const view = membersView({ activity: activityOf({ status }), members, meId: 'host' })
  expect(view).toMatchObject({ canInvite: false, unconfirmed: [] })
})

test('a search shows its finds alone, and can be ended although somebody has left meanwhile', () => {
  // 12 going is not above the limit, so the search stays available only because `found` is given.
  // The 8 free seats add no face either.
  const view = membersView({ activity: activityOf({ capacity: 20, goingCount: 12 }), found: [member('Борис')] })
  expect(view).toMatchObject({ faces: [{ name: 'Борис' }], more: 0, canSearch: true })
})
