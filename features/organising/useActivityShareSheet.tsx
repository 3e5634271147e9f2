/** Sharing an activity: the sheet with the messengers, and the text for everything else. */
import { useState } from 'react'

import { goingWord } from '@/lib/activities/seats'
import { succeeds } from '@/lib/async/succeeds'
import { openLink } from '@/lib/device/links/openLink'
import { shareText } from '@/lib/device/sharing/shareText'
import { canEdit } from '@/lib/people/rights'
import type { Activity, AnalyticsEvent, ShareData } from '@/lib/records'
import { trackShareOpened } from '@/lib/telemetry/analytics'
import { formatDateTime, upperFirst } from '@/lib/text/format'
import { fetchActivityShare, generalLink } from '@/lib/text/links'
import type { IconName } from '@/ui/icons/Icon'
import { ActionSheet } from '@/ui/sheets/ActionSheet'
import { CATEGORY_BY_TYPE } from '@/ui/theme'

/**
 * Both exported unions are read off the analytics event, so a role or channel that the event
 * doesn't know fails to compile here instead of reaching the tracking call.
 */
type ShareEvent = Extract<AnalyticsEvent, { type: 'ShareOpened' }>
export type ShareRole = ShareEvent['role']
export type ShareChannel = ShareEvent['channel']

/** What is told about a shared activity. */
export type ActivityFacts = Pick<Activity, 'id' | 'title' | 'startsAt' | 'place'> &
  Partial<Pick<Activity, 'type' | 'goingCount' | 'capacity'>>

const NO_APP_LINE = 'Записаться можно без приложения:'

/**
 * The order here is the order in the sheet. Only `system` has no messenger behind it: `channelUrl`
 * gives null for it, and the plain text is shared instead.
 */
const CHANNELS: readonly { channel: ShareChannel; icon: IconName; label: string }[] = [
  { channel: 'telegram', icon: 'send', label: 'Telegram' },
  { channel: 'whatsapp', icon: 'chat', label: 'WhatsApp' },
  { channel: 'system', icon: 'share', label: 'Ещё…' },
]

/**
 * The right to edit is asked first, so a host who has also joined still counts as `host`. A guest
 * is known by either sign: the `joined` flag or the role.
 */
export function shareRoleOf({ myRole, joined }: Pick<Activity, 'myRole' | 'joined'>): ShareRole {
  if (canEdit(myRole)) return 'host'
  return joined || myRole === 'guest' ? 'guest' : 'none'
}

/**
 * Builds the text line by line and leaves out what is unknown, so no bare emoji stays behind. With
 * 3 going and a capacity of 6 the people line ends in "3 из 6"; with 0 going, or without a
 * capacity, there is no such line. The empty string before the invitation makes a blank line.
 */
export function shareMessage(facts: ActivityFacts, link: string): string {
  const { type, title, startsAt, place, goingCount, capacity } = facts
  // A missing type and a type without an entry in the table both end in undefined, and so in the
  // pin.
  const emoji = (type && CATEGORY_BY_TYPE[type]?.emoji) ?? '📍'
  const when = formatDateTime(startsAt)
  return [
    `${emoji} ${title}`,
    ...(when ? [`🕘 ${when}`] : []),
    ...(place ? [`📍 ${place}`] : []),
    ...(goingCount && capacity ? [`👥 ${upperFirst(goingWord(goingCount))} ${goingCount} из ${capacity}`] : []),
    '',
    NO_APP_LINE,
    link,
  ].join('\n')
}

/** The link that opens a messenger with the activity; the service's data may only lead to a secure page. */
export function channelUrl(share: ShareData | null, channel: ShareChannel): string | null {
  // Each step may be missing: the share data, its targets, or this messenger among them. All of
  // these give undefined, which the next line turns into null.
  const url = channel === 'system' ? undefined : share?.targets?.[channel]?.share
  return url?.startsWith('https://') ? url : null
}

export const openChannel = (url: string): Promise<boolean> => succeeds(openLink(url))

/**
 * Tries the messenger first and falls back to the text when there is no usable link or when
 * opening it didn't succeed. The fallback also works with `share` being null, since `generalLink`
 * is given the activity's id as well. A rejected `shareText` is swallowed, so it shows no error.
 */
async function shareThrough(channel: ShareChannel, facts: ActivityFacts): Promise<void> {
  const share = await fetchActivityShare(facts.id)
  const url = channelUrl(share, channel)
  if (url && (await openChannel(url))) return
  const link = generalLink(share, facts.id)
  await shareText(shareMessage(facts, link)).catch(() => {})
}

/** `afterSheet`: asked for by another sheet, which has gone by then. So there is nothing to wait for. */
type OpenShareSheet = (facts: ActivityFacts, role: ShareRole, options?: { afterSheet?: boolean }) => void

/** `sheet` belongs into the screen's tree. */
export function useActivityShareSheet(screen: ShareEvent['screen']) {
  // One value holds both what is shared and whether the sheet is visible: null means closed.
  const [pending, setPending] = useState<{ facts: ActivityFacts; role: ShareRole } | null>(null)

  const open: OpenShareSheet = (facts, role) => setPending({ facts, role })

  const share = (channel: ShareChannel) => {
    if (!pending) return
    // Taken out before the work starts, so closing the sheet, which clears `pending`, doesn't
    // touch a share already under way.
    const { facts, role } = pending
    // Sent before anything is opened, so the event counts the choice of a channel, not a message
    // that arrived.
    trackShareOpened({ screen, entity: 'activity', role, channel, activityId: facts.id })
    void shareThrough(channel, facts)
  }

  const sheet = (
    <ActionSheet
      visible={pending !== null}
      onClose={() => setPending(null)}
      title="Позвать на встречу"
      subtitle={pending?.facts.title}
      options={CHANNELS.map(({ channel, icon, label }) => ({ icon, label, onPress: () => share(channel) }))}
    />
  )
  return { open, sheet }
}
