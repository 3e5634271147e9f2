/** Who shares a bill: a pane for each mode. */
import { memo } from 'react'
import { useWindowDimensions, View } from 'react-native'

import type { Currency, Minor } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { formatMoney } from '@/lib/text/format'
import { Section } from '@/ui/cards/Section'
import { FaceDot, type GridFace } from '@/ui/faces/FaceDot'
import { FaceGrid } from '@/ui/faces/FaceGrid'
import { Pressable } from '@/ui/Pressable'
import { FailedRow } from '@/ui/states/FailedRow'
import { Text, useTextScale } from '@/ui/Text'
import { DIMMED, TEXT, themedStyles } from '@/ui/theme'

import { shortNames } from '../shared/billRules'
import { BillItemsEditor } from './BillItemsEditor'
import type { BillDraft } from './draft'
import type { DraftItem } from './money'
import { type DoneProps, MoneyField } from './MoneyField'

/**
 * One shape for all three panes, so that the form can render whichever the mode picks with the
 * same spread. Each pane reads only the part it needs.
 */
export interface SplitProps {
  members: GridFace[]
  /** Given when they could not be read. */
  onRetryMembers?: () => unknown
  meId?: string
  currency: Currency
  /**
   * Shared by the equal and the custom pane, so a choice made in one holds in the other. The
   * itemised pane ignores it: there, the people come from the lines.
   */
  selected: ReadonlySet<string>
  onToggle: (userId: string) => void
  /** 0 shows nothing. */
  perHeadMinor: Minor
  /**
   * Typed text by user id. It may still hold text for people who are switched off; the sums go
   * through the selected ones only, so it doesn't count.
   */
  shares: BillDraft['shares']
  onShare: (userId: string, text: string) => void
  items: DraftItem[]
  onItems: (change: (items: DraftItem[]) => DraftItem[]) => void
  doneProps: DoneProps
}

/**
 * An empty list means that the members aren't there yet: with onRetryMembers it shows the failure,
 * without it the loading text. The styles hook stands above the early return because hooks must
 * run in the same order on every render.
 */
function NoMembers({ members, onRetryMembers }: SplitProps) {
  const styles = useStyles()
  if (members.length > 0) return null
  if (onRetryMembers) return <FailedRow text="Участники не загрузились" onRetry={onRetryMembers} />
  return <Text style={styles.loading}>Загрузка участников…</Text>
}

/**
 * The column count is the smaller of the cap and what fits at 63 per column, rounded down. With
 * six members, a width of 390 gives 6.19 and so 6 columns, a width of 320 gives 5.08 and so 5, and
 * a width of 390 with type scaled by 1.3 gives 4.76 and so 4.
 */
export function EqualSplit(split: SplitProps) {
  const { members, meId, currency, selected, onToggle, perHeadMinor } = split
  const styles = useStyles()
  // Names shrink with their columns, so the sixth is for a sixth person.
  const most = members.length > 5 ? 6 : 5
  // Small phones and large type need wider ones: cut to a few letters, many names are the same.
  const columns = Math.floor(Math.min(most, useWindowDimensions().width / 63 / useTextScale()))
  const shorten = shortNames(members.map(({ name }) => name))
  const faces = members.map(member => ({
    ...member,
    name: shorten(member.name),
    caption: member.id === meId ? 'вы' : undefined,
  }))
  return (
    <Section
      title={`Кто делит · ${selected.size}`}
      right={perHeadMinor > 0 && <Text style={styles.perHead}>по {formatMoney(perHeadMinor, currency)}</Text>}
    >
      <NoMembers {...split} />
      <FaceGrid faces={faces} on={selected} onToggle={({ id }) => onToggle(id)} columns={columns} size={44} />
    </Section>
  )
}

/**
 * Lists every member, selected or not, since the row itself is the switch. The callbacks are
 * handed on as they came: an arrow made here for each member would be new on every render and
 * defeat the memo of ShareRow.
 */
export function CustomSplit(split: SplitProps) {
  const { members, meId, currency, selected, onToggle, shares, onShare, doneProps } = split
  const shorten = shortNames(members.map(({ name }) => name))
  return (
    <Section title="Кто сколько">
      <NoMembers {...split} />
      {members.map(member => (
        <ShareRow
          key={member.id}
          member={member}
          name={dotted(shorten(member.name), member.id === meId && 'вы')}
          isOn={selected.has(member.id)}
          share={shares[member.id] ?? ''}
          currency={currency}
          onToggle={onToggle}
          onShare={onShare}
          doneProps={doneProps}
        />
      ))}
    </Section>
  )
}

/**
 * A row gets its own flag and text, not the whole selected set and shares record. Those are new
 * objects after an edit, while isOn and share stay equal for the people it didn't touch.
 */
interface ShareRowProps extends Pick<SplitProps, 'currency' | 'onToggle' | 'onShare' | 'doneProps'> {
  member: GridFace
  name: string
  isOn: boolean
  share: string
}

/** Of hundreds of people, a digit draws one anew. */
const ShareRow = memo(function ShareRow(props: ShareRowProps) {
  const { member, name, isOn, share, currency, onToggle, onShare, doneProps } = props
  const styles = useStyles()
  // The field exists only while the person is on. Switching off changes the selection alone, so
  // the typed share is back when they are switched on again.
  return (
    <View style={styles.row}>
      <Pressable
        role="switch"
        aria-checked={isOn}
        label={name}
        onPress={() => onToggle(member.id)}
        style={({ pressed }) => [styles.person, pressed && DIMMED]}
      >
        <FaceDot face={member} on={isOn} size={36} />
        <Text numberOfLines={1} style={styles.name}>
          {name}
        </Text>
      </Pressable>
      {isOn && (
        <MoneyField
          {...doneProps}
          label={`Доля: ${name}`}
          currency={currency}
          value={share}
          onChangeText={text => onShare(member.id, text)}
        />
      )}
    </View>
  )
})

/**
 * The editor stays usable while the members load: titles and prices can be typed, and the cards
 * just have no chips yet.
 */
export function ItemizedSplit(split: SplitProps) {
  const { members, currency, items, onItems, doneProps } = split
  return (
    <>
      <NoMembers {...split} />
      <BillItemsEditor
        items={items}
        onChange={onItems}
        members={members}
        currency={currency}
        priceInputProps={doneProps}
      />
    </>
  )
}

const useStyles = themedStyles(theme => ({
  loading: TEXT.note(theme),
  perHead: TEXT.strong(theme),
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  person: { flex: 1, minHeight: 46, flexDirection: 'row', alignItems: 'center', gap: 12 },
  name: { ...TEXT.strong(theme), flex: 1 },
}))
