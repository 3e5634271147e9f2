import { useRef } from 'react'
import { StyleSheet, TextInput, View } from 'react-native'

import { TextLink } from '@/ui/buttons/TextLink'
import { FieldTools } from '@/ui/fields/FieldTools'
import { Icon } from '@/ui/Icon'
import { FRAMED_INPUT, InputFrame } from '@/ui/fields/InputFrame'
import { Pressable } from '@/ui/Pressable'
import { refocus } from '@/ui/fields/refocus'
import { Fonts, outlinedPill, themedStyles, Type, useTheme } from '@/ui/theme'

interface Props {
  text: string
  onChange: (text: string) => void
  onCancel: () => void
}

/** Takes the place of the header while the user searches. */
export function SearchRow({ text, onChange, onCancel }: Props) {
  const styles = useStyles()
  const { ink, muted } = useTheme()
  const input = useRef<TextInput>(null)
  return (
    <View style={styles.row}>
      <InputFrame style={styles.field}>
        <Pressable
          label="К полю поиска"
          aria-hidden
          tabIndex={-1}
          onPress={() => refocus(input.current)}
          style={StyleSheet.absoluteFill}
        />
        <View style={styles.icon}>
          <Icon name="search" size={18} color={ink} strokeWidth={2.4} />
        </View>
        <TextInput
          ref={input}
          autoFocus
          accessibilityLabel="Поиск встреч"
          placeholder="Встреча или человек"
          placeholderTextColor={muted}
          returnKeyType="search"
          value={text}
          onChangeText={onChange}
          style={styles.input}
        />
        <FieldTools value={text} onChange={onChange} prompt="Что искать" />
      </InputFrame>
      <TextLink label="Отмена" onPress={onCancel} />
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  field: {
    ...outlinedPill(theme),
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: 48,
    paddingHorizontal: 16,
    backgroundColor: theme.surface,
  },
  icon: { pointerEvents: 'none' },
  input: {
    ...FRAMED_INPUT,
    flex: 1,
    minWidth: 0,
    paddingVertical: 8,
    paddingHorizontal: 0,
    fontFamily: Fonts.semiBold,
    fontSize: Type.bodyStrong,
    color: theme.ink,
  },
}))
