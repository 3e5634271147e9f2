/** The three texts that a host changes right on the page: their wording, and what is saved of what was typed. */
import { HOW_TO_FIND_MAX, PURPOSE_MAX, RULE_MAX, RULES_LIMIT } from '@/lib/activities/limits'
import type { Activity, ActivityWrite } from '@/lib/records'

export const TEXT_FIELDS = ['purpose', 'rules', 'howToFind'] as const
export type TextFieldName = (typeof TEXT_FIELDS)[number]

interface Wording {
  title: string
  /** Stands on the page while there is no text. */
  hint: string
  placeholder: string
  maxLength?: number
}

const OWN_WORDS = 'Коротко, своими словами'

export const TEXTS: Record<TextFieldName, Wording> = {
  purpose: {
    title: 'Зачем собираемся',
    hint: 'Одной фразой: зачем люди приходят — по ней решают, идти ли.',
    placeholder: OWN_WORDS,
    maxLength: PURPOSE_MAX,
  },
  rules: {
    title: 'Правила вечера',
    hint: 'До трёх коротких правил, например про опоздание и телефоны.',
    placeholder: 'По одному правилу на строке, до трёх',
  },
  howToFind: {
    title: 'Как нас узнать',
    hint: 'Столик, цвет одежды, кто встречает — новичок увидит это в «Как это будет».',
    placeholder: OWN_WORDS,
    maxLength: HOW_TO_FIND_MAX,
  },
}

export const storedText = (activity: Activity, field: TextFieldName): string =>
  (field === 'rules' ? activity.rules?.join('\n') : activity[field]) ?? ''

/** null where a rule would be cut or left out. */
export function textChange(field: TextFieldName, text: string): Partial<ActivityWrite> | null {
  if (field !== 'rules') return { [field]: text.trim() || null }
  const rules = text
    .split('\n')
    .map(line => line.trim())
    .filter(Boolean)
  return rules.length <= RULES_LIMIT && rules.every(({ length }) => length <= RULE_MAX) ? { rules } : null
}
