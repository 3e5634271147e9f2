import type { ComponentProps } from 'react'
import { StyleSheet, type TextStyle, View } from 'react-native'

import { Icon } from './icons/Icon'
import { Text } from './Text'
import { Type } from './theme'

interface Props extends ComponentProps<typeof Text> {
  children: string
}

const ICONS: Partial<Record<string, 'check' | 'star'>> = { '✓': 'check', '★': 'star' }

/** A line with «✓» or «★» in it. They are drawn: our font lacks them, and each phone has its own. */
export function TextWithSigns({ children, style, ...text }: Props) {
  const { fontSize = Type.body, color } = StyleSheet.flatten<TextStyle>(style)
  const pieces = children.split(/ *([✓★]) */).filter(Boolean)
  return (
    <View style={styles.line}>
      {pieces.map((piece, place) => {
        const icon = ICONS[piece]
        const isStar = icon === 'star'
        return icon ? (
          // A tick repeats what the words say; a number alone would not be known for a rating.
          <View key={place} {...(isStar && { role: 'img', 'aria-label': 'рейтинг' })}>
            <Icon name={icon} size={fontSize * 1.15} strokeWidth={3} fill={isStar} color={color as string} />
          </View>
        ) : (
          // What follows a sign is short, and the last to be cut.
          <Text key={place} {...text} style={[style, place === 0 ? styles.first : styles.other]}>
            {piece}
          </Text>
        )
      })}
    </View>
  )
}

const styles = StyleSheet.create({
  line: { maxWidth: '100%', flexDirection: 'row', alignItems: 'center', gap: 4 },
  first: { flexShrink: 1 },
  other: { flexShrink: 0 },
})
