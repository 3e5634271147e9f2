import { StyleSheet } from 'react-native'

import { confirmA11y } from '@/lib/bills/settlementTexts'
import { formatMoney } from '@/lib/text/format'
import type { ActionProps } from '@/ui/buttons/actionPreset'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { BottomBar } from '@/ui/screen/BottomBar'

import type { NameOf, Tally } from './tally'
import type { Settling } from './useSettling'

interface Props {
  tally: Tally
  nameOf: NameOf
  settling: Settling
  /** Missing for those who can't add a bill. */
  onAdd?: () => void
}

function mainButton({ tally: { main, confirms }, nameOf, settling }: Props): ActionProps | null {
  if (main === 'pay') return { label: 'Оплачено', loading: settling.isBusy, onPress: settling.pay }
  if (main === 'offset') return { label: 'Зачесть', loading: settling.isBusy, onPress: settling.offset }
  const [row] = confirms
  if (main === 'add' || !row) return null
  return {
    label: row.amount > 0 ? `Подтвердить ${formatMoney(row.amount, row.currency)}` : 'Подтвердить зачёт',
    accessibilityLabel: confirmA11y(nameOf(row.userId), row.amount, row.currency),
    loading: settling.confirmingId === row.userId,
    onPress: () => settling.confirm(row),
  }
}

/** Adding a bill, and beside it the one thing that is most due. */
export function BillsBar(props: Props) {
  const { tally, onAdd } = props
  const main = mainButton(props)
  const { owe, even, confirms } = tally
  const LoneAction = tally.inRows ? SecondaryAction : PrimaryAction
  return (
    <BottomBar style={styles.bar}>
      {main ? (
        <>
          {onAdd && (
            <SecondaryAction size="lg" share label="+ Расход" accessibilityLabel="Добавить расход" onPress={onAdd} />
          )}
          {/* The second half of a double tap must not declare other sums, nor confirm a transfer. */}
          <PrimaryAction key={JSON.stringify([owe, even, confirms])} size="lg" share {...main} style={styles.main} />
        </>
      ) : (
        onAdd && <LoneAction size="lg" grow label="Добавить расход" onPress={onAdd} />
      )}
    </BottomBar>
  )
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', flexWrap: 'wrap' },
  main: { flexGrow: 2 },
})
