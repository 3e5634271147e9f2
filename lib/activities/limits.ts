/** What a host writes about a meeting: its limits, and rules to choose from. */
export const PURPOSE_MAX = 140
export const RULE_MAX = 80
export const RULES_LIMIT = 3
export const HOW_TO_FIND_MAX = 140
export const RULE_PRESETS = ['Телефоны — в стол', 'Опаздываешь — напиши в чат', 'Новичков знакомим первыми'] as const
