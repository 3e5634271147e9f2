/*
 * Draws a line for each join request with a button to accept and one to decline, then a section
 * without content whose title counts the members. It keeps no state: the lists, the count and the
 * busy id come from the caller, and both buttons report to the same `onDecide`.
 */
import { View } from 'react-native'

import type { PersonBasics } from '@/lib/records'
import { RowButton } from '@/ui/buttons/RowButton'
import { Section } from '@/ui/cards/Section'
import { PersonLine } from '@/ui/faces/PersonLine'

interface Props {
  requests: PersonBasics[]
  memberCount: number
  busyId?: string
  onDecide: (person: PersonBasics, approve: boolean) => unknown
}

/** Those who ask to join, and the heading that sets the members off from them. */
export function Requests({ requests, memberCount, busyId, onDecide }: Props) {
  // `approves` sets both the accent and the answer sent. A person's two buttons are disabled
  // together while `busyId` is theirs, so the opposite answer can't follow the first before it is
  // settled.
  const decision = (person: PersonBasics, label: string, approves: boolean) => (
    <RowButton
      label={label}
      spoken={`${label}: ${person.name}`}
      accent={approves}
      disabled={person.id === busyId}
      onPress={() => onDecide(person, approves)}
    />
  )
  return (
    <View style={{ gap: 20, paddingTop: 6, paddingBottom: 4 }}>
      <Section title={`Заявки · ${requests.length}`}>
        {requests.map(person => (
          <PersonLine
            key={person.id}
            person={person}
            size={40}
            wraps
            action={
              <View style={{ flexDirection: 'row', gap: 8 }}>
                {decision(person, 'Принять', true)}
                {decision(person, 'Отклонить', false)}
              </View>
            }
          />
        ))}
      </Section>
      <Section title={`Состоят · ${memberCount}`} />
    </View>
  )
}
