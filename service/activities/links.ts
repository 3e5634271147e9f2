/** Links to share, with what they tell the app about whoever sent them. */
import type { ShareData } from '@/lib/records'

import { isoOf } from '../core/clock'
import type { StoredActivity } from './records'
import { endOf, startOf } from './rules'

const withQuery = (address: string, fields: Record<string, string>): string =>
  `${address}?${new URLSearchParams(fields)}`

/** The link that takes a friend into a meeting. */
export const guestLink = (origin: string, { id }: StoredActivity, code: string): string =>
  withQuery(`${origin}/a/${id}`, { utm_source: 'other', utm_medium: 'invite_guest', ref: code })

/** One link for each messenger, ready to be opened there. */
export function shareData(address: string, text: string, code: string): ShareData {
  const linkFor = (source: string) => withQuery(address, { utm_source: source, utm_medium: 'share', ref: code })
  const [telegram, whatsapp, sms] = ['telegram', 'whatsapp', 'sms'].map(linkFor) as [string, string, string]
  return {
    targets: {
      other: { url: linkFor('other') },
      web: { url: linkFor('web') },
      telegram: { url: telegram, share: withQuery('https://t.me/share/url', { url: telegram, text }) },
      whatsapp: { url: whatsapp, share: withQuery('https://wa.me/', { text: `${text}\n${whatsapp}` }) },
      sms: { url: sms, share: `${text}\n${sms}` },
    },
  }
}

const calendarText = (text: string): string => text.replace(/[\\;,]/g, '\\$&').replace(/\r?\n/g, '\\n')
const calendarTime = (time: number): string => isoOf(time).replace(/[-:]|\.\d+/g, '')

/** An iCalendar file with one event. */
export const calendarFile = (activity: StoredActivity, now: number): string =>
  [
    'BEGIN:VCALENDAR',
    'VERSION:2.0',
    'PRODID:-//vstrechi//ru',
    'BEGIN:VEVENT',
    `UID:${activity.id}`,
    `DTSTAMP:${calendarTime(now)}`,
    `DTSTART:${calendarTime(startOf(activity))}`,
    `DTEND:${calendarTime(endOf(activity))}`,
    `SUMMARY:${calendarText(activity.title)}`,
    `LOCATION:${calendarText(activity.place)}`,
    'END:VEVENT',
    'END:VCALENDAR',
    '',
  ].join('\r\n')
