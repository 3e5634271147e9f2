/*
 * Shows how a person behaves at meetings: two tiles with the numbers of hosted and attended ones,
 * then a bulleted line for each sentence that trustLines gives. The sentence on shared meetings is
 * asked for only on somebody else's profile, and only when the page doesn't list those meetings
 * already.
 */
import { View } from 'react-native'

import type { Trust } from '@/lib/records'
import { Text } from '@/ui/Text'
import { outlinedCard, TEXT, themedStyles } from '@/ui/theme'

import { trustLines } from './trustTexts'

interface Props {
  trust: Trust
  /** The profile is the viewer's own. */
  self: boolean
  /** The shared meetings are listed elsewhere on the page. */
  hideShared: boolean
}

export function TrustSignals({ trust, self, hideShared }: Props) {
  const styles = useStyles()
  // A count that is missing becomes 0, so a profile with neither shows two zero tiles and, below
  // them, the note on which meetings are counted.
  const { hosted = 0, attended = 0 } = trust
  return (
    <View style={styles.signals}>
      <View style={styles.tiles}>
        <Tile count={hosted} label="проведено встреч" />
        <Tile count={attended} label="посещено встреч" />
      </View>
      {hosted === 0 && attended === 0 && (
        <Text style={styles.note}>Считаются прошедшие встречи, где хозяин отметил, кто пришёл.</Text>
      )}
      {trustLines(trust, { tellsShared: !self && !hideShared }).map(line => (
        <View key={line} style={styles.line}>
          <Text aria-hidden style={styles.text}>
            ·
          </Text>
          <Text style={styles.text}>{line}</Text>
        </View>
      ))}
    </View>
  )
}

/**
 * `accessible` makes the number and its label one element for a screen reader, which then reads
 * them together instead of stopping at each.
 */
function Tile({ count, label }: { count: number; label: string }) {
  const styles = useStyles()
  return (
    <View accessible style={styles.tile}>
      <Text style={styles.count}>{count}</Text>
      <Text style={[styles.note, styles.label]}>{label}</Text>
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  signals: { gap: 6 },
  tiles: { flexDirection: 'row', gap: 10, marginBottom: 6 },
  tile: { ...outlinedCard(theme), flex: 1, alignItems: 'center', paddingVertical: 10 },
  count: TEXT.headline(theme),
  label: { textAlign: 'center' },
  note: TEXT.hint(theme),
  line: { flexDirection: 'row', gap: 8 },
  text: { ...TEXT.body(theme), flexShrink: 1 },
}))
