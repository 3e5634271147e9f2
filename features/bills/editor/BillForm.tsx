/** The fields of a bill. Every value belongs to the screen. */
import { StyleSheet } from 'react-native'

import type { BillMode } from '@/lib/records'
import { Segmented } from '@/ui/choices/Segmented'
import { TextField } from '@/ui/fields/TextField'
import { ScrollBody } from '@/ui/screen/ScrollBody'

import { AmountRow, type AmountRowProps } from './AmountRow'
import { BillItemsEditor } from './BillItemsEditor'
import type { DraftItem } from './money'
import { ReceiptsField, type ReceiptsFieldProps } from './ReceiptsField'
import { CustomSplit, EqualSplit, MembersLoading, type SplitProps } from './SplitPanes'

const MODES = [
  { key: 'equal', label: 'Поровну' },
  { key: 'custom', label: 'Каждый свою' },
  { key: 'itemized', label: 'По позициям' },
] as const

interface Props extends AmountRowProps, SplitProps, ReceiptsFieldProps {
  title: string
  onTitle: (text: string) => void
  onMode: (mode: BillMode) => void
  items: DraftItem[]
  onItems: (items: DraftItem[]) => void
}

export function BillForm(form: Props) {
  const { title, onTitle, mode, onMode, items, onItems, members, currency, doneProps } = form
  return (
    <ScrollBody style={styles.form}>
      <AmountRow {...form} />
      <TextField
        accessibilityLabel="Название счёта"
        placeholder="За что? Например, «Кофе на всех»"
        returnKeyType="done"
        value={title}
        onChangeText={onTitle}
      />
      <Segmented options={MODES} value={mode} onChange={onMode} />
      {mode === 'equal' && <EqualSplit {...form} />}
      {mode === 'custom' && <CustomSplit {...form} />}
      {mode === 'itemized' && (
        <>
          {members.length === 0 && <MembersLoading />}
          <BillItemsEditor
            items={items}
            onChange={onItems}
            members={members}
            currency={currency}
            priceInputProps={doneProps}
          />
        </>
      )}
      <ReceiptsField {...form} />
    </ScrollBody>
  )
}

const styles = StyleSheet.create({ form: { gap: 16, paddingTop: 6 } })
