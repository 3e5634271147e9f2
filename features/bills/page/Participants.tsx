/** Everybody on a bill, and the question before the payer closes somebody's share. */
import { View } from 'react-native'

import type { Bill, BillParticipant, PersonBasics } from '@/lib/records'
import { Section } from '@/ui/cards/Section'
import { useQuestion } from '@/ui/sheets/useQuestion'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { faceOf, listedEntries, restLine, shareSum, type ShortNames } from '../shared/billRules'
import { ParticipantRow } from './ParticipantRow'
import type { ShareActions } from './useBill'

interface Props {
  heading?: string
  bill: Bill
  /**
   * Without it faceOf has only the bill's entry to go by.
   */
  roster?: PersonBasics[]
  shorten: ShortNames
  me: string
  actions: ShareActions
}

/**
 * One question sheet serves all rows. Confirming goes straight to the action, while settling first
 * passes through askToSettle and reaches the action only from the sheet's button.
 */
export function Participants({ heading, bill, roster, shorten, me, actions }: Props) {
  const styles = useStyles()
  const question = useQuestion()
  const rest = restLine(bill, me)

  function askToSettle(entry: BillParticipant, name: string): void {
    // Read when the row is pressed. An empty sum is replaced by the word «доля», so the message
    // still reads as a sentence.
    const share = shareSum(bill, entry)
    question.ask({
      title: 'Отметить как оплачено?',
      message: `${name}: ${share || 'доля'} наличными или переводом — долг закроется`,
      confirm: 'Отметить как оплачено',
      icon: 'check',
      harmless: true,
      // The name goes along because the text for a failed step is made from it.
      onConfirm: () => actions.settle(entry.userId, name),
    })
  }

  const rows = (
    <View style={styles.rows}>
      {listedEntries(bill, me).map(entry => {
        const face = faceOf(entry, roster)
        // Shortened once here, so that the row, the question and a failure message call the person
        // the same.
        const name = shorten(face.name)
        return (
          <ParticipantRow
            key={entry.userId}
            bill={bill}
            entry={entry}
            face={face}
            name={name}
            me={me}
            running={actions.running}
            onConfirm={() => actions.confirm(entry.userId)}
            onSettle={() => askToSettle(entry, name)}
          />
        )
      })}
      {!!rest && <Text style={styles.rest}>{rest}</Text>}
      {question.sheet}
    </View>
  )
  // Without a heading the rows come bare, with the hint about the rest and the question sheet
  // still among them.
  return heading ? <Section title={heading}>{rows}</Section> : rows
}

const useStyles = themedStyles(theme => ({
  rows: { gap: 10 },
  rest: TEXT.hint(theme),
}))
