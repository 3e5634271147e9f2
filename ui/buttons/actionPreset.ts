/** What `PrimaryAction` and `SecondaryAction` add to `Button`: sizes, and ways to share a row. */
import { StyleSheet } from 'react-native'

import type { ButtonProps } from './Button'

interface Preset {
  size?: 'sm' | 'md' | 'lg'
  /** Takes the free length of its row. */
  grow?: boolean
  /** Grows from its natural width and never gets narrower than its label. */
  share?: boolean
}

export type ActionProps = Omit<ButtonProps, 'variant'> & Preset

export const presetStyle = ({ size = 'md', grow, share }: Preset) => [
  styles[size],
  grow && styles.grow,
  share && styles.share,
]

const styles = StyleSheet.create({
  sm: { minHeight: 0, paddingVertical: 9, paddingHorizontal: 14 },
  md: { minHeight: 0, paddingVertical: 13, paddingHorizontal: 16 },
  lg: { minHeight: 0, paddingVertical: 15, paddingHorizontal: 16 },
  grow: { flex: 1 },
  share: { flexGrow: 1, flexShrink: 0, flexBasis: 'auto' },
})
