/*
 * Draws a quoted message as a coloured rule, a small picture if there is one, and a title and a
 * text cut to one line each. A single tint colours the rule and both lines.
 */
import { View } from 'react-native'

import { RemoteImage } from '../photos/RemoteImage'
import { Text } from '../Text'
import { TEXT, themedStyles, useTheme } from '../theme'

interface QuoteProps {
  title: string
  text: string
  /**
   * Null, undefined and an empty string all leave the picture out.
   */
  imageUrl?: string | null
  /** Of the words and the rule; the ink unless told otherwise. */
  color?: string
}

/** Another message in two lines, behind a rule. */
export function Quote({ title, text, imageUrl, color }: QuoteProps) {
  const styles = useStyles()
  const { ink } = useTheme()
  // Comes last in each style list, to win over the colour of the text preset.
  const tint = { color: color ?? ink }
  return (
    <View style={[styles.quote, { borderLeftColor: tint.color }]}>
      {!!imageUrl && (
        <RemoteImage
          publicUrl={imageUrl}
          thumbWidth={96}
          style={styles.thumb}
          fallback={<View style={styles.thumb} />}
        />
      )}
      <View style={styles.words}>
        <Text numberOfLines={1} style={[styles.title, tint]}>
          {title}
        </Text>
        {!!text && (
          <Text numberOfLines={1} style={[styles.text, tint]}>
            {text}
          </Text>
        )}
      </View>
    </View>
  )
}

/**
 * The fallback shares the picture's style, so the words don't shift when it steps in. `flexShrink`
 * lets long words be cut instead of running past the edge.
 */
const useStyles = themedStyles(theme => ({
  quote: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingLeft: 8, borderLeftWidth: 3 },
  thumb: { width: 34, height: 34, borderRadius: 6, backgroundColor: theme.panel },
  words: { flexShrink: 1 },
  title: TEXT.smallLabel(theme),
  text: { ...TEXT.hint(theme), opacity: 0.8 },
}))
