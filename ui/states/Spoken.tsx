import type { ReactNode } from 'react'
import { StyleSheet } from 'react-native'

import { Text } from '../Text'

/** What the eye sees by itself: a screen reader says it when it changes. */
export function Spoken({ children }: { children: ReactNode }) {
  return (
    <Text aria-live="polite" style={styles.unseen}>
      {children}
    </Text>
  )
}

/** The results of a search come while the user is still in its field. */
export function FoundCount({ of: results = [] }: { of?: unknown[] }) {
  return <Spoken>{results.length > 0 && `Найдено: ${results.length}`}</Spoken>
}

/** Picked photos have yet to travel, and only the eye sees them arrive. */
export function PhotoCount({ count, uploading }: { count: number; uploading: boolean }) {
  return <Spoken>{uploading ? 'Фото загружается' : count > 0 && `Фото: ${count}`}</Spoken>
}

const styles = StyleSheet.create({
  // Android reads out nothing that is wholly transparent.
  unseen: { position: 'absolute', width: 1, height: 1, overflow: 'hidden', color: 'transparent' },
})
