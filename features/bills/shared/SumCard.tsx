/** A card that says where money stands: a title, as a rule a sum in large type, and a few sentences. */
import { type ReactNode, useState } from 'react'

import { PaperCard } from '@/ui/cards/PaperCard'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles, Type } from '@/ui/theme'

/** A digit of the black face is at most this wide for each point of its size. */
const DIGIT_WIDTH = 0.6

export interface CardWords {
  title: string
  sum?: string
  /** Empty ones are left out. */
  lines: (string | null)[]
}

export function SumCard({ title, sum, lines, children }: CardWords & { children?: ReactNode }) {
  const styles = useStyles()
  return (
    <PaperCard>
      <Text role="heading" level={2} style={sum ? styles.eyebrow : styles.title}>
        {title}
      </Text>
      {!!sum && <FittedSum sum={sum} />}
      {lines.filter(Boolean).map(line => (
        <Text key={line} style={styles.line}>
          {line}
        </Text>
      ))}
      {children}
    </PaperCard>
  )
}

/** Browsers don't shrink a text to fit its line, so the size is worked out here. */
function FittedSum({ sum }: { sum: string }) {
  const styles = useStyles()
  const [width, setWidth] = useState(0)
  const fitting = width / (sum.length * DIGIT_WIDTH) || Type.display
  return (
    <Text
      numberOfLines={1}
      adjustsFontSizeToFit
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      style={[styles.sum, { fontSize: Math.min(Type.display, fitting) }]}
    >
      {sum}
    </Text>
  )
}

const useStyles = themedStyles(theme => ({
  title: TEXT.cardTitle(theme),
  eyebrow: TEXT.strong(theme),
  sum: TEXT.hero(theme),
  line: TEXT.note(theme),
}))
