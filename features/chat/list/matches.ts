/** Finding what was searched for in a text. */
import { folded } from '@/lib/text/folded'
import { sliceWhole } from '@/lib/text/wellFormed'

/** How much of a long text stays before the match. */
const LEAD = 24

export function splitMatches(text: string, term: string): { text: string; match: boolean }[] {
  const sought = folded(term.trim())
  if (!sought || !text) return [{ text, match: false }]

  const searched = folded(text)
  const pieces = []
  let from = 0
  for (let at = searched.indexOf(sought); at >= 0; at = searched.indexOf(sought, from)) {
    pieces.push({ text: text.slice(from, at), match: false })
    from = at + sought.length
    pieces.push({ text: text.slice(at, from), match: true })
  }
  return [...pieces, { text: text.slice(from), match: false }].filter(piece => piece.text)
}

/** One line of a text that shows the first match. */
export function snippetAround(text: string, term: string, max = 120): string {
  const line = text.replace(/\s+/g, ' ').trim()
  if (!term.trim() || line.length <= max) return line
  const start = Math.max(0, folded(line).indexOf(folded(term.trim())) - LEAD)
  const end = start + max
  return `${start > 0 ? '…' : ''}${sliceWhole(line, start, end).trim()}${end < line.length ? '…' : ''}`
}
