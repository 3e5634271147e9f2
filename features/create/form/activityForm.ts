/** Everything that the host has said of an activity so far, as one record. */
import type { ClockTime, WhenPick } from '@/lib/activities/create/times'
import { isOnGlobe } from '@/lib/geo/geometry'
import type { HelperAssignment } from '@/lib/people/helpers'
import type {
  Activity,
  ActivityType,
  Coordinates,
  Day,
  PersonBasics,
  PlacePoint,
  TrackingHours,
  TravelMode,
  Visibility,
} from '@/lib/records'
import { folded } from '@/lib/text/folded'

import type { DraftLeg, DraftStay } from '../trip/drafts'
import { DEFAULT_VISIBILITY } from './access'

interface PhoneInvitee {
  id: `tel:${string}`
  name: string
  phone: string
}

export interface ActivityForm {
  /** The activity as it was read for editing; null for a new one. */
  stored: Pick<Activity, 'id' | 'startsAt' | 'endsAt' | 'host' | 'myRole' | 'goingCount'> | null

  type: ActivityType
  title: string
  description: string
  descriptionAsked: boolean
  interestTags: string[]
  allInterestsAsked: boolean
  /** null while the field for an own interest is closed. */
  ownTag: string | null
  communityId: string | null
  communityName: string | null

  draftTopics: string[]
  topicDraft: string
  purpose: string
  rules: string[]
  ruleDraft: string

  day: Day | null
  time: ClockTime | null
  /** The host has chosen the day or the time. */
  whenTouched: boolean
  /** The start that a place's opening hours gave. */
  suggestedSlot: WhenPick | null
  /** The day that a quick time has set by itself. */
  quickDay: Day | null
  /** null: no end. */
  durationMin: number | null
  customDuration: boolean
  durH: string
  durM: string
  /** A trip's last day. */
  endDay: Day | null
  weekly: boolean
  /** The weekly series of a repeated activity. */
  seriesId: string | null

  place: string
  /** The text names a picked place, and is not searched for. */
  placePicked: boolean
  placeCoords: Coordinates | null
  placeId: string | null
  userPlaceId: string | null
  /** The place that was picked last, by its own name. The text may say more, or something else. */
  picked: { name: string; known: KnownPlace } | null
  /** Set on the map in this form. It outlasts its text, until another place is picked. */
  mapPoint: Coordinates | null
  /** The place of the edited activity was still to be agreed. */
  wasTbd: boolean
  howToFind: string

  draftLegs: DraftLeg[]
  serverLegs: DraftLeg[]
  draftStays: DraftStay[]
  serverStays: DraftStay[]

  /** 0: no limit. */
  capacity: number
  seatsTouched: boolean
  /** People named by a link or a repeat who are still to be read: then they move into `invitees`. */
  inviteIds: string[]
  invitees: PersonBasics[]
  phoneInvitees: PhoneInvitee[]
  helpers: HelperAssignment[]
  serverHelpers: HelperAssignment[]

  visibility: Visibility
  secret: string
  requiresApproval: boolean
  trackingEnabled: boolean
  travelMode: TravelMode
  trackingHours: TrackingHours
}

type KnownPlace = Pick<ActivityForm, 'placeCoords' | 'placeId' | 'userPlaceId'>

export type FormPatch = Partial<ActivityForm>

/** Sets some fields. After a wait, pass a function: it gets the form as it stands by then. */
export type ChangeForm = (patch: FormPatch | ((form: ActivityForm) => FormPatch)) => void

/** The props of a panel that shows and edits these fields. */
export type Fields<Name extends keyof ActivityForm> = Pick<ActivityForm, Name> & { change: ChangeForm }

const UNKNOWN_PLACE: KnownPlace = { placeCoords: null, placeId: null, userPlaceId: null }

const INSIDE = String.raw`(?:(?:вход|выход|подъезд|этаж|зал|столик|стол)(?:[ауе]|ом)?|эт)(?!\p{L})`
const NUMBER_INSIDE = new RegExp(String.raw`\d+-?\p{L}{0,2}\s*${INSIDE}|(?:^|\P{L})${INSIDE}[\s.№]*\d+`, 'gu')

/** «у входа 5» and «на 2 этаже» tell of no house. */
export const withoutNumbersInside = (text: string): string => folded(text).replace(NUMBER_INSIDE, '')

/**
 * «У Маши дома, 4 этаж» is still the home that was picked, «Дом культуры» isn't «Дом». A new number may be that of
 * another house, but not at one of the host's own places.
 */
export function namesStill(text: string, { name, known }: NonNullable<ActivityForm['picked']>): boolean {
  if (!folded(text).startsWith(folded(name))) return false
  const added = text.slice(name.length).trim()
  return /^(?:$|[,(])/.test(added) && (known.userPlaceId !== null || !/\d/.test(withoutNumbersInside(added)))
}

/** For `change`. Only an emptied field forgets what was picked. */
export const typedPlace =
  (place: string) =>
  (form: ActivityForm): FormPatch => {
    const text = place.trim()
    const picked = text ? form.picked : null
    return { place, placePicked: false, picked, ...(picked && namesStill(text, picked) ? picked.known : UNKNOWN_PLACE) }
  }

/** What the host has written. What was only chosen is chosen anew in a moment. */
export const writtenIn = ({ title, description, howToFind, secret, ...form }: ActivityForm) => [
  [title, description, form.placePicked ? '' : form.place, howToFind, secret],
  [form.draftTopics, form.topicDraft, form.purpose, form.rules, form.ruleDraft, form.ownTag ?? ''],
  [form.draftLegs, form.draftStays.map(({ key }) => key)],
]

type NamedPlace = Partial<PlacePoint> & { id?: string | null; userPlaceId?: string | null }

/** `ownName`: without words that were added to it. */
export function pickedPlace({ name, lat, lng, id, userPlaceId }: NamedPlace, ownName = name): FormPatch {
  const known: KnownPlace = {
    placeCoords: lat !== undefined && lng !== undefined && isOnGlobe({ lat, lng }) ? { lat, lng } : null,
    placeId: id || null,
    userPlaceId: userPlaceId || null,
  }
  const picked = ownName ? { name: ownName.trim(), known } : null
  return { place: name ?? '', placePicked: true, ...known, picked, mapPoint: null }
}

/** Picked on another screen for this form. Only a point on the map has no id. */
export function handedPlace(place: NamedPlace): FormPatch {
  const patch = pickedPlace(place)
  return place.id || place.userPlaceId ? patch : { ...patch, mapPoint: patch.placeCoords }
}

/** Of a stored meeting: its text may have been «У Маши дома, 4 этаж». A mere address has no name that could go on. */
export const storedPlace = (place: NamedPlace): FormPatch =>
  pickedPlace(place, place.id || place.userPlaceId ? place.name?.split(/[,(]/)[0] : place.name)

export const BLANK_FORM: ActivityForm = {
  stored: null,

  type: 'coffee',
  title: '',
  description: '',
  descriptionAsked: false,
  interestTags: [],
  allInterestsAsked: false,
  ownTag: null,
  communityId: null,
  communityName: null,

  draftTopics: [],
  topicDraft: '',
  purpose: '',
  rules: [],
  ruleDraft: '',

  day: null,
  time: null,
  whenTouched: false,
  suggestedSlot: null,
  quickDay: null,
  durationMin: 60,
  customDuration: false,
  durH: '',
  durM: '',
  endDay: null,
  weekly: false,
  seriesId: null,

  place: '',
  placePicked: false,
  ...UNKNOWN_PLACE,
  picked: null,
  mapPoint: null,
  wasTbd: false,
  howToFind: '',

  draftLegs: [],
  serverLegs: [],
  draftStays: [],
  serverStays: [],

  capacity: 4,
  seatsTouched: false,
  inviteIds: [],
  invitees: [],
  phoneInvitees: [],
  helpers: [],
  serverHelpers: [],

  visibility: DEFAULT_VISIBILITY,
  secret: '',
  requiresApproval: false,
  trackingEnabled: false,
  travelMode: 'car',
  trackingHours: 24,
}
