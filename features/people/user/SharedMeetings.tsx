import { router } from 'expo-router'

import type { PersonBasics, Trust } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { formatWhen, plural } from '@/lib/text/format'
import { RowCard } from '@/ui/cards/RowCard'
import { Section } from '@/ui/cards/Section'
import { FaceStack } from '@/ui/faces/FaceStack'

/** The meetings that two people have in common. The service may count more of them than it lists. */
export function SharedMeetings({ trust, pair }: { trust: Trust; pair: PersonBasics[] }) {
  const count = trust.sharedActivities || trust.sharedList.length
  return (
    <Section title={`Вместе на ${count} ${plural(count, 'встрече', 'встречах', 'встречах')}`}>
      {trust.sharedList.map(({ id, title, startsAt, place }) => (
        <RowCard
          key={id}
          title={title}
          value={dotted(formatWhen(startsAt), place)}
          lines={1}
          mark={<FaceStack people={pair} size={26} tone="ink" />}
          onPress={() => router.push(`/activity/${encodeURIComponent(id)}`)}
        />
      ))}
    </Section>
  )
}
