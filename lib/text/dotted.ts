/** One line of several facts, without those that are missing: 19:00 · 1,2 км · идут 4 из 8 */
export const dotted = (...facts: (string | false | null | undefined)[]): string => facts.filter(Boolean).join(' · ')
