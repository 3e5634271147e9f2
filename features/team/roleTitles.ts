/** What the two roles of helpers are called, and the question that picks one. */
import { askChoice } from '@/lib/device/dialogs/askUser'
import type { Choice } from '@/lib/device/dialogs/question'
import type { HelperRole } from '@/lib/records'

export type ByRole = Record<HelperRole, string>

/** On meetings and trips. */
export const EVENT_ROLE_TITLE: ByRole = { admin: 'Соорганизатор', organizer: 'Помощник' }
/** In communities and own places. */
export const ROLE_TITLE: ByRole = { admin: 'Админ', organizer: 'Организатор' }

/** `what` names the thing that is helped with, in the accusative: "встречу", "поездку", "сообщество", "место". */
export const isEventWord = (what: string): boolean => what === 'встречу' || what === 'поездку'

export const roleTitles = (what: string): ByRole => (isEventWord(what) ? EVENT_ROLE_TITLE : ROLE_TITLE)

/** Offers both roles, each with what it may do; null when the person backs out. */
export function askRole(
  question: { title: string; message: string },
  titles: ByRole,
  abilities: ByRole,
): Promise<HelperRole | null> {
  const choice = (role: HelperRole): Choice<HelperRole> => ({
    label: `${titles[role]} · ${abilities[role]}`,
    value: role,
  })
  return askChoice({ ...question, choices: [choice('admin'), choice('organizer')] })
}
