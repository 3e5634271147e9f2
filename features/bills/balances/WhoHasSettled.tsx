/*
 * Lists the people in tally.progress, each with a face and a status pill, under a title that
 * counts the paid ones, such as 2 из 3. States and order come ready from tallyOf, and names from
 * nameOf.
 */
import { StyleSheet, View } from 'react-native'

import type { PersonBasics } from '@/lib/records'
import { Section } from '@/ui/cards/Section'
import { StatusPill } from '@/ui/pills/StatusPill'

import { faceOf } from '../shared/billRules'
import { DebtorLine } from '../shared/DebtorLine'
import type { NameOf, Tally } from './tally'

interface Props {
  tally: Tally
  roster: PersonBasics[]
  nameOf: NameOf
}

/** Everybody who has had something to pay, and how far they are. */
export function WhoHasSettled({ tally: { progress, me }, roster, nameOf }: Props) {
  // tallyOf empties progress once all is settled, so the section goes away instead of showing a
  // full count.
  if (progress.length === 0) return null
  // Any state other than 'paid' still counts in the total.
  const paid = progress.filter(({ state }) => state === 'paid')
  return (
    <View style={styles.block}>
      <Section title={`Кто рассчитался\u00a0· ${paid.length} из ${progress.length}`}>
        {progress.map(({ userId, state }) => (
          <DebtorLine
            key={userId}
            face={{ ...faceOf({ userId }, roster), name: nameOf(userId) }}
            size={32}
            state={state}
            name={userId === me ? 'Вы' : nameOf(userId)}
          >
            <StatusPill state={state} />
          </DebtorLine>
        ))}
      </Section>
    </View>
  )
}

const styles = StyleSheet.create({ block: { marginTop: 12 } })
