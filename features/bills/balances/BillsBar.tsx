import { StyleSheet } from 'react-native'

import { confirmA11y } from '@/lib/bills/settlementTexts'
import { useShieldAfterMove } from '@/lib/device/taps/useShieldAfterMove'
import { formatMoney } from '@/lib/text/format'
import { type ActionProps, presetStyle } from '@/ui/buttons/actionPreset'
import { Button } from '@/ui/buttons/Button'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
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
  // The main button may come, or grow, to where people are about to add a bill.
  const shield = useShieldAfterMove(String([tally.main, !onAdd]))
  return (
    <BottomBar style={[styles.bar, shield]}>
      {/* One button throughout: a new one would take the keyboard's focus from the main button that goes. */}
      {onAdd && (
        <Button
          variant={main || tally.inRows ? 'secondary' : 'primary'}
          label={main ? '+ Расход' : 'Добавить расход'}
          accessibilityLabel="Добавить расход"
          onPress={onAdd}
          style={presetStyle({ size: 'lg', share: !!main, grow: !main })}
        />
      )}
      {/* The second half of a double tap must not declare other sums, nor confirm a transfer. */}
      {main && (
        <PrimaryAction
          key={JSON.stringify([owe, even, confirms, props.settling.refusals])}
          size="lg"
          share
          {...main}
          style={styles.main}
        />
      )}
    </BottomBar>
  )
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', flexWrap: 'wrap' },
  main: { flexGrow: 2 },
})
