/** What the sheets of the phrase have in common. */
import { View } from 'react-native'

import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { TextLink } from '@/ui/buttons/TextLink'

export interface SheetProps {
  visible: boolean
  onClose: () => void
}

/**
 * For sheets that write to the form as they are used: there is nothing left to confirm, so it
 * needs no cancel beside it.
 */
export function Done({ disabled, onPress }: { disabled?: boolean; onPress: () => void }) {
  return <PrimaryAction size="lg" label="Готово" disabled={disabled} onPress={onPress} />
}

/**
 * For the day and clock sheets, whose choice stays pending until it is confirmed.
 */
export function CancelDone({ onCancel, onDone }: { onCancel: () => void; onDone: () => void }) {
  return (
    <View style={{ flexDirection: 'row', alignItems: 'center', gap: 12 }}>
      <TextLink label="Отмена" onPress={onCancel} style={{ paddingHorizontal: 12 }} />
      <PrimaryAction grow size="lg" label="Готово" onPress={onDone} />
    </View>
  )
}
