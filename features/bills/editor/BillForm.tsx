/** The fields of a bill. Every value belongs to the screen. */
import type { ComponentType } from 'react'
import { StyleSheet, View } from 'react-native'

import { useShieldAfterMove } from '@/lib/device/taps/useShieldAfterMove'
import { BILL_MODES, type BillMode } from '@/lib/records'
import { Segmented } from '@/ui/choices/Segmented'
import { TextField } from '@/ui/fields/TextField'
import { ScrollBody } from '@/ui/screen/ScrollBody'

import { AmountRow, type AmountRowProps } from './AmountRow'
import { ReceiptsField, type ReceiptsFieldProps } from './ReceiptsField'
import { CustomSplit, EqualSplit, ItemizedSplit, type SplitProps } from './SplitPanes'

/**
 * The heading is left out because the form takes it from the mode. All the other props pass
 * through to the row, the pane and the photos, so the parent supplies them flat, in one object.
 */
interface Props extends Omit<AmountRowProps, 'heading'>, SplitProps, ReceiptsFieldProps {
  isSent: boolean
  title: string
  onTitle: (text: string) => void
  mode: BillMode
  onMode: (mode: BillMode) => void
}

interface ModeParts {
  label: string
  amountHeading?: string
  Split: ComponentType<SplitProps>
}

/**
 * Keyed by BillMode, so a new mode doesn't compile until it has a label and a pane here. Without
 * an amountHeading, AmountRow gets undefined as its heading.
 */
const MODES: Record<BillMode, ModeParts> = {
  equal: { label: 'Поровну', Split: EqualSplit },
  custom: { label: 'Каждый свою', Split: CustomSplit },
  itemized: { label: 'По позициям', amountHeading: 'Позиции чека', Split: ItemizedSplit },
}

export function BillForm(form: Props) {
  const { isSent, title, onTitle, mode, onMode, members } = form
  // A new mode is a new component type, so React unmounts the former pane and any state inside it.
  // Typed shares and items outlive the switch because they come from the parent through form.
  const { amountHeading, Split } = MODES[mode]
  // Until they come, the photos stand in their place.
  const shield = useShieldAfterMove(String(members.length))
  return (
    <ScrollBody busy={isSent} style={styles.form}>
      <AmountRow {...form} heading={amountHeading} />
      <TextField
        accessibilityLabel="Название счёта"
        placeholder="За что? Например, «Кофе на всех»"
        returnKeyType="done"
        value={title}
        onChangeText={onTitle}
      />
      <Segmented options={BILL_MODES.map(key => ({ key, label: MODES[key].label }))} value={mode} onChange={onMode} />
      <View style={[styles.form, shield]}>
        <Split {...form} />
      </View>
      <ReceiptsField {...form} />
    </ScrollBody>
  )
}

const styles = StyleSheet.create({ form: { gap: 16 } })
