/** The rules of the form's lists and of its seats. */
import { RULE_MAX, RULES_LIMIT } from '@/lib/activities/limits'
import { goingCount, MOST_SEATS } from '@/lib/activities/seats'
import { TOPICS_PER_PERSON } from '@/lib/activities/topics'
import { INTEREST_OPTIONS, normalTag } from '@/lib/people/interests'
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

export function withOwnTag({ interestTags, ownTag }: Pick<ActivityForm, 'interestTags' | 'ownTag'>): FormPatch {
  const tag = normalTag(ownTag ?? '')
  return tag ? { interestTags: [...new Set([...interestTags, tag])], ownTag: null } : {}
}

// ───────────── Topics and rules ─────────────

/** The listed topics, and the typed one while there is room for it. */
export function topicsOf({ draftTopics, topicDraft }: Pick<ActivityForm, 'draftTopics' | 'topicDraft'>): string[] {
  const typed = topicDraft.trim()
  return typed && draftTopics.length < TOPICS_PER_PERSON ? [...draftTopics, typed] : draftTopics
}

export const toggledRule = (rules: string[], rule: string): string[] =>
  rules.includes(rule) || rules.length < RULES_LIMIT ? toggled(rules, rule) : rules

type Rules = Pick<ActivityForm, 'rules' | 'ruleDraft'>

/** Changes nothing where the typed rule would have to be cut or left out. */
export function withOwnRule({ rules, ruleDraft }: Rules): Partial<Rules> {
  const rule = ruleDraft.trim()
  if (!rule) return {}
  if (rules.some(other => other.toLowerCase() === rule.toLowerCase())) return { rules, ruleDraft: '' }
  const fits = rule.length <= RULE_MAX && rules.length < RULES_LIMIT
  return fits ? { rules: [...rules, rule], ruleDraft: '' } : {}
}

export const isOwnRuleLost = (form: Rules): boolean => form.ruleDraft.trim() !== '' && !withOwnRule(form).rules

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
