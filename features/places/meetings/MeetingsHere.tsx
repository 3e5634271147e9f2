/*
 * Shows the first meeting at a place and unfolds the rest on a press. Opening goes straight to the
 * activity and joining to the shared `joining`, while leaving first passes through a sheet that
 * belongs to the section, one for all cards. Which meeting the sheet speaks of is kept in state
 * beside its visibility.
 */
import { useState } from 'react'

import { openActivity } from '@/lib/activities/openActivity'
import { meetingWhen } from '@/lib/places/lines'
import type { Activity } from '@/lib/records'
import { TextLink } from '@/ui/buttons/TextLink'
import { Section } from '@/ui/cards/Section'
import { ActionSheet } from '@/ui/sheets/ActionSheet'

import { MeetingCard } from './MeetingCard'
import type { Joining } from './useJoining'

/** The next meeting at the place, and the others on request. */
export function MeetingsHere({
  meetings = [],
  joining,
  now,
}: {
  meetings?: Activity[]
  /**
   * Shared by the cards, so while one join runs every card that offers joining looks busy.
   */
  joining: Joining
  now: number
}) {
  const [allShown, setAllShown] = useState(false)
  // The meeting stays while its sheet slides away.
  const [sheet, setSheet] = useState<{ activity: Activity; visible: boolean }>()
  // Stands below the hooks, which must run in the same order even when there are no meetings.
  if (meetings.length === 0) return null

  // The first item is taken as the next meeting without sorting, so `meetings` must come in order
  // of time.
  const shown = allShown ? meetings : meetings.slice(0, 1)
  // Of four meetings one is shown and the link offers 3 more. Once pressed, `more` is 0 and the
  // link goes; nothing here folds the list again.
  const more = meetings.length - shown.length
  return (
    <Section title="Здесь собираются">
      {shown.map(activity => (
        <MeetingCard
          key={activity.id}
          activity={activity}
          now={now}
          busy={joining.busy}
          onOpen={() => openActivity(activity)}
          onJoin={() => joining.join(activity)}
          onLeave={() => setSheet({ activity, visible: true })}
        />
      ))}
      {more > 0 && <TextLink label={`Ещё ${more} здесь ›`} onPress={() => setAllShown(true)} />}
      {sheet && (
        <ActionSheet
          visible={sheet.visible}
          title={`Вы идёте · ${meetingWhen(sheet.activity.startsAt, now)}`}
          options={[
            { label: 'Открыть встречу', icon: 'calendar', onPress: () => openActivity(sheet.activity) },
            { label: 'Не пойду', icon: 'close', danger: true, onPress: () => joining.leave(sheet.activity) },
          ]}
          onClose={() => setSheet({ ...sheet, visible: false })}
        />
      )}
    </Section>
  )
}
