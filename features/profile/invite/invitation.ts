/** The words of an invitation into the app. */
import { INVITE_TEXT } from '@/lib/people/inviteTexts'
import type { Activity } from '@/lib/records'
import { datedWhen } from '@/lib/text/format'
import { quoted } from '@/lib/text/quotes'

export const shownLink = (link: string): string => link.replace(/^https?:\/\/|\?.*/g, '')

/** A meeting of the user's own is a better reason to come than the app. */
export function friendsText(meeting?: Pick<Activity, 'title' | 'startsAt' | 'place'>): string {
  if (!meeting) return INVITE_TEXT
  const facts = [quoted(meeting.title), datedWhen(meeting.startsAt), meeting.place].filter(Boolean)
  return `Я собираю людей: ${facts.join(', ')}. Приходи — вот ссылка.`
}
