/*
 * Shows a bill's receipt photos, a single one large and several as a strip of squares that scrolls
 * sideways. Pressing one puts its url into state, which opens the viewer on it with all the urls
 * at hand, and closing empties that state again.
 */
import { useState } from 'react'
import { ScrollView } from 'react-native'

import { Section } from '@/ui/cards/Section'
import { PhotoViewer } from '@/ui/photos/PhotoViewer'
import { RemoteImage } from '@/ui/photos/RemoteImage'
import { Pressable } from '@/ui/Pressable'
import { DIMMED, outlinedCard, themedStyles } from '@/ui/theme'

/** A bill's receipt photos; each opens full screen. */
export function Receipts({ urls }: { urls: string[] }) {
  const styles = useStyles()
  const [opened, setOpened] = useState<string>()
  // Stands after the hooks, which must run in the same order at each render, even when the list of
  // urls becomes empty.
  if (urls.length === 0) return null

  const isAlone = urls.length === 1
  // The url serves as the key, so the list must not hold one twice. A lone photo is wider and asks
  // for a thumbnail of 768 instead of 384.
  const photos = urls.map(url => (
    <Pressable key={url} label="Открыть чек" onPress={() => setOpened(url)} style={({ pressed }) => pressed && DIMMED}>
      <RemoteImage publicUrl={url} thumbWidth={isAlone ? 768 : 384} style={isAlone ? styles.alone : styles.square} />
    </Pressable>
  ))
  return (
    <Section title={isAlone ? 'Чек' : `Чек (${urls.length})`}>
      {isAlone ? (
        photos
      ) : (
        <ScrollView horizontal contentContainerStyle={styles.strip}>
          {photos}
        </ScrollView>
      )}
      <PhotoViewer visible={!!opened} publicUrl={opened} urls={urls} onClose={() => setOpened(undefined)} />
    </Section>
  )
}

const useStyles = themedStyles(theme => ({
  alone: { ...outlinedCard(theme), aspectRatio: 7 / 4 },
  square: { ...outlinedCard(theme), width: 150, height: 150 },
  strip: { gap: 10 },
}))
