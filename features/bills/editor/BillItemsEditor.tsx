/** The lines of an itemised receipt, and what they come to for each person. */
import { View } from 'react-native'

import { itemizedShares } from '@/lib/bills/split'
import { focusOn } from '@/lib/device/window/focus'
import type { Currency } from '@/lib/records'
import { formatMoney } from '@/lib/text/format'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { PaperCard } from '@/ui/cards/PaperCard'
import type { GridFace } from '@/ui/faces/FaceDot'
import { PersonLine } from '@/ui/faces/PersonLine'
import { Icon } from '@/ui/icons/Icon'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles, useTheme } from '@/ui/theme'

import { NAMELESS } from '../shared/billRules'
import { BillItemCard } from './BillItemCard'
import { type DraftItem, itemsTotalMinor, newDraftItem, toPayload } from './money'
import type { DoneProps } from './MoneyField'

interface Props {
  items: DraftItem[]
  /**
   * Takes a function of the former list, not a finished list, so that an edit builds on the items
   * as they are when it is applied and not as they were last drawn.
   */
  onChange: (change: (items: DraftItem[]) => DraftItem[]) => void
  members: GridFace[]
  currency: Currency
  priceInputProps: DoneProps
}

export function BillItemsEditor({ items, onChange, members, currency, priceInputProps }: Props) {
  const styles = useStyles()
  const { ink } = useTheme()
  // Finds the line by its key, since an index shifts when a line is removed. Only the matching
  // item becomes a new object; the others keep their identity.
  const changeItem = (key: string, fields: Partial<DraftItem>) =>
    onChange(former => former.map(item => (item.key === key ? { ...item, ...fields } : item)))
  // The remaining keys stay, while positions are counted anew: with the second of three lines
  // gone, the third is labelled as position 2 and keeps its input.
  const removeItem = (key: string) => onChange(former => former.filter(item => item.key !== key))
  return (
    <View style={styles.lines}>
      {items.map((item, index) => (
        <BillItemCard
          key={item.key}
          item={item}
          position={index + 1}
          members={members}
          currency={currency}
          priceInputProps={priceInputProps}
          onChange={changeItem}
          onRemove={removeItem}
        />
      ))}
      <SecondaryAction
        label="Добавить позицию"
        left={<Icon name="plus" size={18} color={ink} />}
        onPress={() => {
          // Made outside the updater, because its key is needed again below to focus the line. The
          // updater itself then only appends, and gives the same list if it runs twice.
          const item = newDraftItem()
          onChange(former => [...former, item])
          // The new title input isn't mounted yet when the button is pressed, so the focus waits
          // for the next frame.
          requestAnimationFrame(() => focusOn(item.key))
        }}
      />
      <Summary items={items} members={members} currency={currency} />
    </View>
  )
}

/**
 * Shows nothing until some price counts. The shares come from the same toPayload and
 * itemizedShares that billBody uses, so the preview divides the lines just as the sent bill does.
 */
function Summary({ items, members, currency }: Pick<Props, 'items' | 'members' | 'currency'>) {
  const styles = useStyles()
  const total = itemsTotalMinor(items)
  if (total === 0) return null
  const shares = itemizedShares(toPayload(items))
  // Drops people without a share and those whose share is 0, so the lookup with ! below finds a
  // sum for everyone left. If this list is shorter than members, the note about the others
  // appears.
  const owing = members.filter(({ id }) => shares.get(id))
  return (
    <PaperCard>
      <Text style={styles.total}>Итого по чеку: {formatMoney(total, currency)}</Text>
      {owing.map(member => (
        <PersonLine
          key={member.id}
          person={{ ...member, name: member.name || NAMELESS }}
          size={28}
          mark={<Text style={styles.share}>{formatMoney(shares.get(member.id)!, currency)}</Text>}
          style={styles.person}
        />
      ))}
      {owing.length < members.length && <Text style={styles.note}>Кто ничего не заказывал, в счёт не попадёт.</Text>}
    </PaperCard>
  )
}

const useStyles = themedStyles(theme => ({
  lines: { gap: 14 },
  total: TEXT.title(theme),
  person: { paddingVertical: 0 },
  share: TEXT.strong(theme),
  note: TEXT.hint(theme),
}))
