import type { ReactNode } from 'react'
import { View } from 'react-native'

import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

export const OPTIONAL = 'Необязательно'

interface Props {
  label: string
  /** At the right end of the label's line. */
  note?: string
  /** Between the label and the controls. */
  hint?: string
  children: ReactNode
}

/** One question of a step, with the controls that answer it. */
export function Field({ label, note, hint, children }: Props) {
  const styles = useStyles()
  return (
    <View style={styles.field}>
      <View style={styles.words}>
        <View style={styles.head}>
          <Text role="heading" level={2} style={styles.label}>
            {label}
          </Text>
          {!!note && <Text style={styles.note}>{note}</Text>}
        </View>
        {!!hint && <Hint>{hint}</Hint>}
      </View>
      {children}
    </View>
  )
}

export function Hint({ children }: { children: string }) {
  return <Text style={useStyles().hint}>{children}</Text>
}

const useStyles = themedStyles(theme => ({
  field: { gap: 12 },
  words: { gap: 4 },
  head: { flexDirection: 'row', alignItems: 'baseline', justifyContent: 'space-between', gap: 12 },
  label: { ...TEXT.strong(theme), flexShrink: 1 },
  note: TEXT.caption(theme),
  hint: TEXT.hint(theme),
}))
