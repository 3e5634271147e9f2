/*
 * Draws one editable receipt line: its title, its price, a button that removes it and a chip for
 * each person who may have ordered it. What is typed isn't kept here: each edit leaves through
 * onChange with the item's key and the changed field, and the new value comes back in item. The
 * card is memoised, so it skips a redraw only while every prop keeps its identity.
 */
import { memo } from 'react'
import { View } from 'react-native'

import type { Currency } from '@/lib/records'
import { IconButton } from '@/ui/buttons/IconButton'
import { Chips } from '@/ui/choices/Chips'
import { toggled } from '@/ui/choices/toggled'
import type { GridFace } from '@/ui/faces/FaceDot'
import { fieldBox, FramedInput, InputFrame } from '@/ui/fields/InputFrame'
import { Text } from '@/ui/Text'
import { outlinedCard, TEXT, themedStyles } from '@/ui/theme'

import { NAMELESS } from '../shared/billRules'
import type { DraftItem } from './money'
import { type DoneProps, MoneyField } from './MoneyField'

const TITLE_MAX = 80

interface Props {
  item: DraftItem
  /** Counted from 1. */
  position: number
  members: GridFace[]
  currency: Currency
  priceInputProps: DoneProps
  /**
   * Sends just the fields that changed, to be merged into the item with this key: { price: '120' }
   * leaves the title and the people as they were.
   */
  onChange: (key: string, fields: Partial<DraftItem>) => void
  onRemove: (key: string) => void
}

/** One line of a receipt, and who ordered it. */
export const BillItemCard = memo(function BillItemCard(props: Props) {
  const { item, position, members, currency, priceInputProps, onChange, onRemove } = props
  const styles = useStyles()
  // React doesn't hand its own key prop to a component, so the key is read from the item. It is
  // also the id of the title input, by which the editor focuses a line it has just added.
  const { key, title, price, userIds } = item
  // The || replaces an empty name as well as a missing one. The chips are built from the same
  // members, so names.get(id)! finds an entry for each of them.
  const names = new Map(members.map(({ id, name }) => [id, name || NAMELESS]))
  return (
    <View style={styles.card}>
      <View style={styles.fields}>
        <InputFrame style={styles.title}>
          <FramedInput
            id={key}
            aria-label={`Название позиции ${position}`}
            placeholder={`Позиция ${position}`}
            maxLength={TITLE_MAX}
            value={title}
            onChangeText={text => onChange(key, { title: text })}
          />
        </InputFrame>
        <View style={styles.price}>
          <MoneyField
            {...priceInputProps}
            label={`Цена позиции ${position}`}
            currency={currency}
            value={price}
            onChangeText={text => onChange(key, { price: text })}
          />
          <IconButton icon="close" size={20} label={`Убрать позицию ${position}`} onPress={() => onRemove(key)} />
        </View>
      </View>
      <Text style={styles.caption}>
        {userIds.length > 1 ? `Кто заказывал — делят ${userIds.length}` : 'Кто заказывал'}
      </Text>
      <Chips
        options={members.map(({ id }) => id)}
        selected={userIds}
        labelFor={id => names.get(id)!}
        spokenFor={id => `${names.get(id)}: ${title.trim() || `позиция ${position}`}`}
        onToggle={id => onChange(key, { userIds: toggled(userIds, id) })}
      />
    </View>
  )
})

/**
 * The title takes the width that the price leaves, down to 120. If both don't fit, the price wraps
 * below, and flex-end holds it to the right.
 */
const useStyles = themedStyles(theme => ({
  card: { ...outlinedCard(theme), gap: 10, padding: 12 },
  fields: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', gap: 10 },
  title: { ...fieldBox(theme), flex: 1, minWidth: 120, height: 46, paddingHorizontal: 12 },
  price: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  caption: TEXT.hint(theme),
}))
