/** What the user says of a meeting: as the form holds it, and as the service takes it. */
import type { DebriefWrite, MustHaveAnswer } from '@/lib/records'

export type Rating = NonNullable<DebriefWrite['rating']>

export interface Answers extends Omit<DebriefWrite, 'insights' | 'highlight'> {
  insights: string
  highlight: string
  /** Goes to the service apart from the rest, once the debrief is complete. */
  mustHave: MustHaveAnswer | null
}

export const answersFrom = (saved: Partial<DebriefWrite>): Answers => ({
  rating: saved.rating ?? null,
  repeatScore: saved.repeatScore ?? null,
  insights: saved.insights ?? '',
  highlight: saved.highlight ?? '',
  highlightPublic: saved.highlightPublic ?? false,
  mustHave: null,
})

export const answersToSave = ({
  rating,
  repeatScore,
  insights,
  highlight,
  highlightPublic,
}: Answers): DebriefWrite => ({
  rating,
  repeatScore,
  insights: insights.trim() || null,
  highlight: highlight.trim() || null,
  highlightPublic: highlightPublic && highlight.trim() !== '',
})

/** Null while the question has no answer. */
export const wouldGoAgain = (repeatScore: number | null): boolean | null =>
  repeatScore === null ? null : repeatScore >= 4
