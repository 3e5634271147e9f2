import { type ReactNode, useState } from 'react'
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

/** Whoever is chosen leaves the results for a list that only the eye sees change. */
export function ChosenCount({ of: chosen }: { of: readonly unknown[] }) {
  return <Spoken>{`Выбрано: ${chosen.length}`}</Spoken>
}

/** Picked photos have yet to travel, and only the eye sees them arrive. It takes the links of those that have. */
export function PhotoCount({ of, uploading }: { of: (string | null | undefined)[]; uploading: boolean }) {
  const arrived = of.filter(url => url)
  const urls = arrived.join()
  const [before, setBefore] = useState(urls)
  // A photo that fails leaves all as it was: then its error alone speaks.
  if (uploading && urls !== before) setBefore(urls)
  return <Spoken>{uploading ? 'Фото загружается' : urls && urls !== before && `Фото: ${arrived.length}`}</Spoken>
}

const styles = StyleSheet.create({
  // Android reads out nothing that is wholly transparent.
  unseen: { position: 'absolute', width: 1, height: 1, overflow: 'hidden', color: 'transparent' },
})
