import { StyleSheet, View } from 'react-native'

import { TextLink } from '@/ui/buttons/TextLink'
import { SearchField } from '@/ui/fields/SearchField'

interface Props {
  text: string
  onChange: (text: string) => void
  onCancel: () => void
}

/** Takes the place of the header while the user searches. */
export function SearchRow({ text, onChange, onCancel }: Props) {
  return (
    <View style={styles.row}>
      <SearchField
        autoFocus
        accessibilityLabel="Поиск встреч"
        placeholder="Встреча или человек"
        dictatePrompt="Что искать"
        value={text}
        onChangeText={onChange}
        style={styles.field}
      />
      <TextLink label="Отмена" onPress={onCancel} />
    </View>
  )
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  field: { flex: 1 },
})
