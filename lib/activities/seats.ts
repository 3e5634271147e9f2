/** How many go to an activity, and how many more can. A capacity of 0, or none, sets no limit. */
import type { Activity } from '../records'
import { counted, plural } from '../text/format'

/** A form offers no more. */
export const MOST_SEATS = 100

type SeatCounts = Partial<Pick<Activity, 'capacity' | 'goingCount' | 'peopleCount' | 'people' | 'heldSeats'>>

/** The host included. */
export const goingCount = (activity: SeatCounts): number =>
  activity.goingCount ?? activity.peopleCount ?? activity.people?.length ?? 0

/** Stands before the count: идёт 1, идут 4 */
export const goingWord = (count: number): string => plural(count, 'идёт', 'идут', 'идут')

/** `Infinity` without a limit. A seat kept for a member's friend is not free. */
export const seatsLeft = (activity: SeatCounts): number =>
  activity.capacity ? Math.max(0, activity.capacity - goingCount(activity) - (activity.heldSeats ?? 0)) : Infinity

export const isFull = (activity: SeatCounts): boolean => seatsLeft(activity) === 0

/** вы и ещё 3 гостя */
export function seatsNote(capacity: number): string {
  const guests = Math.max(0, capacity - 1)
  return `вы и ещё ${counted(guests, 'гость', 'гостя', 'гостей')}`
}

/** 4 места */
export const seatsPhrase = (count: number): string => counted(count, 'место', 'места', 'мест')
