/** The cards above an activity's bills: what I owe and am owed, and the transfers that wait for an answer. */
import { View } from 'react-native'

import { counterpartKey, type TransferRow } from '@/lib/bills/settlement'
import { amountWord, confirmA11y, confirmCopy } from '@/lib/bills/settlementTexts'
import { useShieldAfterMove } from '@/lib/device/taps/useShieldAfterMove'
import { dotted } from '@/lib/text/dotted'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { TextLink } from '@/ui/buttons/TextLink'
import { LiveRegion } from '@/ui/states/LiveRegion'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles, WORDS_AND_BUTTON } from '@/ui/theme'

import { SumCard } from '../shared/SumCard'
import { evenCard, oweCard, owedCard, sentCard, transferOffsetLine } from './cardTexts'
import type { NameOf, Tally } from './tally'
import type { Settling } from './useSettling'

/**
 * The rows take the same three things plus their own transfer, so the cards hand their props on
 * whole.
 */
interface Props {
  tally: Tally
  nameOf: NameOf
  settling: Settling
}

/**
 * Turns the tally into cards from top to bottom: open sums, transfers sent, the note that all is
 * settled, and transfers to confirm. Nothing is decided or stored here. Each button passes its row
 * to settling, and the cards change when a new tally comes in.
 */
export function BalanceCards(props: Props) {
  const styles = useStyles()
  const { tally, nameOf } = props
  const { confirms, undoAvailable } = tally
  // A builder with nothing to say returns null or undefined, which becomes an empty list and
  // vanishes in flatMap. The titles of the resulting cards serve as React keys below, so no two
  // open cards may share one.
  const open = [oweCard, owedCard, evenCard].flatMap(card => card(tally, nameOf) ?? [])
  // Kept apart from the open cards because it holds links of its own, one for each transfer.
  const sent = sentCard(tally, nameOf)
  // Rows count as well as cards, since a row that appears or goes also moves what lies beneath.
  // With open cards A and B and one transfer k, the text given to the shield is "A,B,k,bills". It
  // changes as soon as k is gone, even if the cards stay the same.
  const transfers = [...tally.sent, ...confirms].map(counterpartKey)
  // The bills stand beneath, and move with each card.
  const shield = useShieldAfterMove(String([...open.map(({ title }) => title), ...transfers, 'bills']))
  return (
    <LiveRegion style={[styles.cards, shield]}>
      {open.map(card => (
        <SumCard key={card.title} {...card} />
      ))}
      {sent && (
        <SumCard {...sent}>
          {undoAvailable && tally.sent.map(row => <UnmarkRow key={counterpartKey(row)} {...props} row={row} />)}
        </SumCard>
      )}
      {tally.isAllSettled && <SumCard title="Все рассчитались" lines={['Счета встречи закрыты.']} />}
      {confirms.length > 0 && (
        <SumCard
          title={`Ждут подтверждения\u00a0· ${confirms.length}`}
          lines={[confirmCopy(confirms.map(({ amount }) => amount))]}
        >
          {confirms.map(row => (
            <ConfirmRow key={counterpartKey(row)} {...props} row={row} />
          ))}
        </SumCard>
      )}
    </LiveRegion>
  )
}

/** Several of these links would look alike, so each then says whose transfer it takes back. */
function UnmarkRow({ tally, nameOf, settling, row }: Props & { row: TransferRow }) {
  const styles = useStyles()
  const name = nameOf(row.userId)
  // The visible note is left out for a single transfer, but the spoken label names the person in
  // either case.
  return (
    <View style={styles.transfer}>
      {tally.sent.length > 1 && <Text style={styles.note}>{dotted(name, amountWord(row.amount, row.currency))}</Text>}
      <UndoLink
        label="Отменить отметку"
        spoken={`Отменить отметку о переводе: ${name}`}
        onPress={() => settling.askToUndo('unmark', row)}
      />
    </View>
  )
}

/**
 * Shows one transfer that the viewer is asked to confirm. The button is left out when confirming
 * is already the tally's main step, and the refusal link depends on undoAvailable alone, so either
 * can be there without the other.
 */
function ConfirmRow({ tally, nameOf, settling, row }: Props & { row: TransferRow }) {
  const styles = useStyles()
  const { userId, amount, currency } = row
  const name = nameOf(userId)
  const offset = transferOffsetLine(row)
  // The spinner shows where the person's id matches confirmingId, while any confirmation under way
  // disables the button in every row. A second one therefore cannot be started from here before
  // the first has ended.
  return (
    <View style={styles.transfer}>
      <View style={styles.line}>
        <View style={styles.words}>
          <Text numberOfLines={1} style={styles.name}>
            {name}
          </Text>
          <Text style={styles.amount}>{amountWord(amount, currency)}</Text>
        </View>
        {tally.main !== 'confirm' && (
          <SecondaryAction
            size="sm"
            label="Подтвердить"
            accessibilityLabel={confirmA11y(name, amount, currency)}
            loading={settling.confirmingId === userId}
            disabled={!!settling.confirmingId}
            onPress={() => settling.confirm(row)}
          />
        )}
      </View>
      {!!offset && <Text style={styles.note}>{offset}</Text>}
      {tally.undoAvailable && (
        <UndoLink label="Не пришло" spoken={`Не пришло: ${name}`} onPress={() => settling.askToUndo('reject', row)} />
      )}
    </View>
  )
}

/**
 * Gives both kinds of undo the same look. What is seen and what is spoken come separately, since a
 * short label repeated in several rows would not tell a listener whom it concerns.
 */
function UndoLink(link: { label: string; spoken: string; onPress: () => void }) {
  const styles = useStyles()
  return <TextLink {...link} underlined hitSlop={4} style={styles.undo} textStyle={styles.undoLabel} />
}

/**
 * The words keep a width of at least 96 beside the button, and a longer name is cut to one line.
 * For the undo link, 4 of padding and 4 of hitSlop let a touch land up to 8 above or below the
 * label.
 */
const useStyles = themedStyles(theme => ({
  cards: { gap: 16, paddingTop: 4, paddingBottom: 12 },
  transfer: { marginTop: 4 },
  line: { ...WORDS_AND_BUTTON, columnGap: 12, rowGap: 4 },
  words: { flex: 1, minWidth: 96 },
  name: TEXT.strong(theme),
  amount: TEXT.cardTitle(theme),
  note: TEXT.note(theme),
  undo: { alignSelf: 'flex-start', paddingVertical: 4 },
  undoLabel: TEXT.label(theme),
}))
