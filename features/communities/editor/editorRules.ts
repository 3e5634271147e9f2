/** The form of a community: its steps, what each one demands, and what is sent. */
import { INTEREST_OPTIONS } from '@/lib/people/interests'
import type { Community, CommunityWrite } from '@/lib/records'

/**
 * These titles are also the steps' identifiers: `stepsFor` and `stepError` compare against them,
 * so a new wording has to be changed there too. The order here is the order in which the steps are
 * walked.
 */
export const COMMUNITY_EDITOR_STEPS = ['О сообществе', 'Интересы', 'Доверие'] as const
export const COMMUNITY_DESCRIPTION_MAX = 2000

type EditorStep = (typeof COMMUNITY_EDITOR_STEPS)[number]

/**
 * An absent description or city is an empty string here, as text fields need; `communityBody`
 * turns it back into null.
 */
export interface CommunityForm {
  name: string
  description: string
  city: string
  interestTags: string[]
  requiresApproval: boolean
}

/** Only the owner names helpers. */
export const stepsFor = (isOwner: boolean): readonly EditorStep[] =>
  COMMUNITY_EDITOR_STEPS.filter(step => isOwner || step !== 'Доверие')

/** A new community may begin with a `tag`. */
export const formOf = (community?: Community, tag?: string): CommunityForm => ({
  name: community?.name ?? '',
  description: community?.description ?? '',
  city: community?.city ?? '',
  interestTags: community?.interestTags ?? (tag ? [tag] : []),
  requiresApproval: community?.requiresApproval ?? false,
})

/**
 * A name of spaces alone counts as empty. The step about helpers has no rule, so it is complete
 * from the start.
 */
export function stepError({ name, interestTags }: CommunityForm, step: EditorStep): string | undefined {
  if (step === 'О сообществе' && !name.trim()) return 'Придумайте название'
  if (step === 'Интересы' && interestTags.length === 0) return 'Выберите хотя бы один интерес'
  return undefined
}

/**
 * A `Set` keeps the first place of a repeated value. With own tags a and b, and b and x chosen, b
 * stays second and x comes last, after the common interests.
 */
export const interestOptions = (own: readonly string[], chosen: readonly string[]): string[] => [
  ...new Set([...own, ...INTEREST_OPTIONS, ...chosen]),
]

/**
 * The tags and the approval switch go out as they are. The cover comes as an argument because its
 * address is known only after the upload.
 */
export const communityBody = (form: CommunityForm, coverUrl: string | null): CommunityWrite => ({
  ...form,
  name: form.name.trim(),
  description: form.description.trim() || null,
  city: form.city.trim() || null,
  coverUrl,
})
