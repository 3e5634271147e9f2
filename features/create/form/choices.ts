/** The rules of the form's lists and of its seats. */
import { RULE_MAX, RULES_LIMIT } from '@/lib/activities/limits'
import { goingCount, MOST_SEATS } from '@/lib/activities/seats'
import { TOPICS_PER_PERSON } from '@/lib/activities/topics'
import { INTEREST_OPTIONS, normalTag } from '@/lib/people/interests'
import { folded } from '@/lib/text/folded'
import { toggled } from '@/ui/choices/toggled'

import type { ActivityForm, FormPatch } from './activityForm'

// ───────────── Interests ─────────────

/** With fewer of their own, the user is offered all interests at once. */
const ENOUGH_INTERESTS = 3

export function interestChoice(profileTags: string[], chosen: string[], showsAll: boolean) {
  const all = [...new Set([...profileTags, ...INTEREST_OPTIONS, ...chosen])]
  const own = [...new Set([...profileTags, ...chosen])]
  const options = showsAll || profileTags.length < ENOUGH_INTERESTS || own.length === all.length ? all : own
  return { options, hidden: all.length - options.length }
}

type Interests = Pick<ActivityForm, 'interestTags' | 'ownTag'>

export function withOwnTag({ interestTags, ownTag }: Interests): Partial<Interests> {
  const tag = normalTag(ownTag ?? '')
  return tag ? { interestTags: [...new Set([...interestTags, tag])], ownTag: null } : {}
}

/** Whoever presses a ready-made one that begins with the typed text was looking for it. */
const unlessSought = (typed: string, pressed: string): string =>
  folded(pressed).startsWith(folded(typed.trim())) ? '' : typed

/** What stands typed joins the list first: people don't press «+». */
export function toggledTag({ interestTags, ownTag }: Interests, tag: string): Interests {
  const form = { interestTags, ownTag: ownTag && unlessSought(ownTag, tag) }
  const listed = { ...form, ...withOwnTag(form) }
  return { ...listed, interestTags: toggled(listed.interestTags, tag) }
}

// ───────────── Topics and rules ─────────────

/** The listed topics, and the typed one while there is room for it. */
export function topicsOf({ draftTopics, topicDraft }: Pick<ActivityForm, 'draftTopics' | 'topicDraft'>): string[] {
  const typed = topicDraft.trim()
  return typed && draftTopics.length < TOPICS_PER_PERSON ? [...draftTopics, typed] : draftTopics
}

type Rules = Pick<ActivityForm, 'rules' | 'ruleDraft'>

export function withOwnRule({ rules, ruleDraft }: Rules): Partial<Rules> {
  const rule = ruleDraft.trim().slice(0, RULE_MAX)
  if (!rule) return {}
  const fits = rules.length < RULES_LIMIT && rules.every(other => other.toLowerCase() !== rule.toLowerCase())
  return { rules: fits ? [...rules, rule] : rules, ruleDraft: '' }
}

export function toggledRule({ rules, ruleDraft }: Rules, rule: string): Rules {
  const form = { rules, ruleDraft: unlessSought(ruleDraft, rule) }
  const listed = { ...form, ...withOwnRule(form) }
  const canToggle = listed.rules.includes(rule) || listed.rules.length < RULES_LIMIT
  return canToggle ? { ...listed, rules: toggled(listed.rules, rule) } : listed
}

/** People type an interest or a rule and go on. */
export const withTyped = (form: Interests & Rules): FormPatch => ({ ...withOwnTag(form), ...withOwnRule(form) })

// ───────────── People ─────────────

const FEWEST_SEATS = 2

export const NO_SEAT_LIMIT = 'Без ограничения'

/**
 * An edited activity may have more seats than the stepper offers: from there they go down one by one. Nobody's seat is
 * taken away, but where more people go than there are seats, «−» adds none.
 */
export function steppedSeats({ capacity, stored }: Pick<ActivityForm, 'capacity' | 'stored'>, step: 1 | -1): FormPatch {
  const going = goingCount(stored ?? {})
  const fewest = Math.max(FEWEST_SEATS, capacity ? Math.min(going, capacity) : going)
  return {
    capacity: Math.max(fewest, step > 0 ? Math.min(MOST_SEATS, capacity + 1) : capacity - 1),
    seatsTouched: true,
  }
}

/** Those whom the service invites; the others get an SMS. */
export const invitedIds = ({ inviteIds, invitees, helpers }: ActivityForm): string[] => [
  ...new Set([...inviteIds, ...[...invitees, ...helpers.map(({ user }) => user)].map(({ id }) => id)]),
]

/** Until the host sets them, there are enough for everybody who is called, and never fewer than `offered`. */
export function seatsOf(form: ActivityForm, offered = form.capacity): number {
  const { stored, capacity, seatsTouched, phoneInvitees } = form
  if (stored || seatsTouched || !capacity) return capacity
  const people = 1 + invitedIds(form).length + phoneInvitees.length
  return Math.max(offered, Math.min(MOST_SEATS, people))
}

/** The stepper gets there. */
export const isSeatCount = (capacity: number): boolean =>
  Number.isInteger(capacity) && capacity >= FEWEST_SEATS && capacity <= MOST_SEATS

/** Nobody stands in a list twice. */
export const withPerson = <Someone extends { id: string }>(list: Someone[], person: Someone): Someone[] =>
  list.some(({ id }) => id === person.id) ? list : [...list, person]
