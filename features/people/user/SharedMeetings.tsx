/*
 * Draws a section of meetings, one row each with its time and place, the faces of the pair and a
 * press that opens the meeting.
 */
import { openActivity } from '@/lib/activities/openActivity'
import { useToday } from '@/lib/async/useNow'
import type { PersonBasics, Trust } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { counted, listedWhen } from '@/lib/text/format'
import { RowCard } from '@/ui/cards/RowCard'
import { Section } from '@/ui/cards/Section'
import { FaceStack } from '@/ui/faces/FaceStack'

/** The meetings that two people have in common. The service may count more of them than it lists. */
export function SharedMeetings({ trust, pair }: { trust: Trust; pair: PersonBasics[] }) {
  const today = useToday()
  // A count of 0 falls back to the number of rows: with sharedActivities at 0 and two meetings
  // listed the heading says 2, with 11 and two listed it says 11.
  const count = trust.sharedActivities || trust.sharedList.length
  return (
    <Section title={`Вместе на ${counted(count, 'встрече', 'встречах', 'встречах')}`}>
      {trust.sharedList.map(({ id, title, startsAt, place }) => (
        <RowCard
          key={id}
          title={title}
          value={dotted(listedWhen(startsAt, today), place)}
          lines={1}
          mark={<FaceStack people={pair} size={26} tone="ink" />}
          onPress={() => openActivity({ id })}
        />
      ))}
    </Section>
  )
}
