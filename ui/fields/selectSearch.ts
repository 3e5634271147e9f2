/** What the search of a select field finds, and when the typed text may itself become the value. */
import { folded } from '@/lib/text/folded'

export type OptionMatch = (option: string, query: string) => boolean

const normalised = (text: string): string => folded(text.trim())

/** The options that fit the query, in their order; all of them while nothing is typed. */
export function findOptions(options: readonly string[], query: string, match?: OptionMatch): readonly string[] {
  const wanted = normalised(query)
  if (!wanted) return options
  return options.filter(option => (match ? match(option, query) : normalised(option).includes(wanted)))
}

/** The typed text, unless it is too short to mean anything or one of the options. */
export function newOption(options: readonly string[], query: string, match?: OptionMatch): string | null {
  const typed = query.trim()
  const isOption = (option: string) => normalised(option) === normalised(typed) || match?.(option, typed)
  return typed.length < 2 || options.some(isOption) ? null : typed
}
