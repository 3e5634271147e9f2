import { withinTime } from '../../async/waiting'

/**
 * What a text to others can do without: null when it can't be had soon. Much later the user has turned to something else,
 * which a share sheet or a new clipboard would disturb; browsers allow neither from five seconds after the press on.
 */
export const inTimeToShare = <Answer>(answer: Promise<Answer>): Promise<Answer | null> =>
  withinTime(answer, 3000, null).catch(() => null)
