/** A meeting told as one large phrase of underlined pieces; a piece can be pressed to change it. */
import { View } from 'react-native'

import { Pressable } from '../Pressable'
import { Text } from '../Text'
import { Fonts, TEXT, themedStyles, Type, UNDERLINED } from '../theme'

/**
 * One piece of the phrase. Without `onPress` it is drawn in a plain view that takes no press, yet
 * it looks the same.
 */
export interface PhraseSegment {
  /**
   * Must differ between the pieces of one phrase: it is the React key and also ends the test id,
   * so `when` gives `phrase-when`.
   */
  key: string
  text: string
  onPress?: () => void
}

interface PhraseCardProps {
  segments: PhraseSegment[]
  /**
   * An empty string draws nothing, just as a missing hint does.
   */
  hint?: string
  separator?: string
}

export function PhraseCard({ segments, hint, separator = ' · ' }: PhraseCardProps) {
  const styles = useStyles()
  // No-break spaces keep the separator beside its piece.
  const joint = separator.replaceAll(' ', '\u00a0')
  return (
    <View style={styles.card}>
      <View style={styles.phrase}>
        {segments.map(({ key, text, onPress }, index) => {
          // The separator sits in the same text as the piece before it, so a line that wraps
          // begins with a piece and not with a separator. The last piece gets `false`, which React
          // draws as nothing: of three pieces, those at 0 and 1 carry it.
          const piece = (
            <Text style={styles.words}>
              <Text style={styles.underlined}>{text}</Text>
              {index < segments.length - 1 && joint}
            </Text>
          )
          const testID = `phrase-${key}`
          return onPress ? (
            <Pressable key={key} label={text} testID={testID} onPress={onPress} style={styles.piece}>
              {piece}
            </Pressable>
          ) : (
            <View key={key} testID={testID} style={styles.piece}>
              {piece}
            </View>
          )
        })}
      </View>
      {!!hint && <Text style={styles.hint}>{hint}</Text>}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  card: { gap: 10 },
  phrase: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline' },
  piece: { maxWidth: '100%' },
  words: {
    fontFamily: Fonts.bold,
    fontSize: Type.stateTitle,
    lineHeight: 32,
    letterSpacing: -0.52,
    color: theme.ink,
  },
  underlined: UNDERLINED,
  hint: { ...TEXT.detail(theme), lineHeight: 20 },
}))
