/** What follows from the search's field, the recent searches and the places that were found. */
import type { Place } from '@/lib/records'
import { folded } from '@/lib/text/folded'

export const RECENT_MAX = 8
const MIN_LENGTH = 2

export const isSearchable = (text: string): boolean => text.trim().length >= MIN_LENGTH

interface SearchState {
  /** The text in the field. */
  q: string
  /** The text that was submitted, trimmed. */
  searchFor: string
  focused: boolean
  recent: string[]
  /** Some were found, or may yet be. */
  hasPlaces: boolean
}

export function searchModes({ q, searchFor, focused, recent, hasPlaces }: SearchState) {
  const typed = q.trim()
  const submitted = isSearchable(searchFor) && typed === searchFor
  const pending = focused && isSearchable(typed) && !submitted
  const recentMatches = pending ? recent.filter(text => folded(text).includes(folded(typed))) : recent
  const showRecent = focused && !submitted && recentMatches.length > 0
  const searching = (focused && isSearchable(typed)) || showRecent
  const placeMode = isSearchable(searchFor) && hasPlaces
  return {
    /** The field still holds what was submitted. */
    submitted,
    /** It holds something else, which waits for the search key. */
    pending,
    recentMatches,
    showRecent,
    /** The user is at the search, and the sheet is all its own. */
    searching,
    /** The sheet lists places. */
    placeMode,
    /** The sheet has a fixed top for what is typed, or for the places that were found. */
    anchored: searching || (submitted && placeMode),
  }
}

export type SearchModes = ReturnType<typeof searchModes>

/** The cross empties the field alone: its places stay on the sheet. */
export const backClosesSearch = ({ focused, q, placeMode }: { focused: boolean; q: string; placeMode: boolean }) =>
  focused || placeMode || q.trim() !== ''

/** Puts a search first, in place of one that differs in letter case alone. */
export const withRecent = (recent: string[], text: string): string[] =>
  [text, ...recent.filter(old => old.toLowerCase() !== text.toLowerCase())].slice(0, RECENT_MAX)

export interface PlaceRow {
  key: string
  /** Of a chain, the nearest branch. */
  place: Place
  /** How many places of this name the row stands for; absent for a single one. */
  branches?: number
}

const farness = ({ distanceMeters }: Place): number => distanceMeters ?? Infinity

/** Places of one name are a chain, which takes a single row unless it is the expanded one. */
export function placeRows(places: Place[], openOnly: boolean, expanded: string | null): PlaceRow[] {
  const chains = new Map<string, Place[]>()
  for (const place of places) {
    if (!openOnly || place.openNow) chains.set(place.name, [...(chains.get(place.name) ?? []), place])
  }
  return [...chains].flatMap(([name, branches]): PlaceRow[] => {
    if (branches.length === 1 || name === expanded) return branches.map(place => ({ key: place.id, place }))
    const lead = branches.reduce((nearest, place) => (farness(place) < farness(nearest) ? place : nearest))
    return [{ key: `chain:${name}`, place: lead, branches: branches.length }]
  })
}
