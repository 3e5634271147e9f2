/*
 * Draws a text as one paragraph in which the pieces that splitMatches found get a background.
 * Pieces without a match stay bare strings inside the outer Text, so wrapping and numberOfLines
 * apply to the whole.
 */
import type { TextProps } from 'react-native'

import { Text } from '@/ui/Text'
import { themedStyles } from '@/ui/theme'

import { splitMatches } from './matches'

interface Props extends Pick<TextProps, 'style' | 'numberOfLines'> {
  text: string
  term: string
}

/** A text with what was searched for marked in it. */
export function Highlight({ text, term, ...look }: Props) {
  const styles = useStyles()
  // The index will do as a key: the pieces are worked out anew from text and term, and hold no
  // state of their own.
  return (
    <Text {...look}>
      {splitMatches(text, term).map((piece, index) =>
        piece.match ? (
          <Text key={index} style={styles.match}>
            {piece.text}
          </Text>
        ) : (
          piece.text
        ),
      )}
    </Text>
  )
}

const useStyles = themedStyles(theme => ({ match: { backgroundColor: theme.fillStrong, color: theme.fillInk } }))
