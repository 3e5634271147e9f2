import type { ReactNode } from 'react'
import { View } from 'react-native'

import type { PayState } from '@/lib/bills/settlement'
import { FaceDot, type GridFace } from '@/ui/faces/FaceDot'
import { Text, useTextScale } from '@/ui/Text'
import { TEXT, themedStyles, WORDS_AND_BUTTON } from '@/ui/theme'

interface Props {
  face: GridFace
  size: number
  state: PayState
  name: string
  /** Stand under the name; empty ones are left out. */
  details?: string[]
  /** At the right end. */
  children: ReactNode
}

/** Of the name, in type of the normal size. What stands at the right end goes beneath where it leaves less. */
const LEAST_WIDTH = 56

/** A person whose face shows how far they have paid. */
export function DebtorLine({ face, size, state, name, details = [], children }: Props) {
  const styles = useStyles()
  const minWidth = LEAST_WIDTH * useTextScale()
  return (
    <View style={styles.line}>
      <FaceDot face={face} size={size} on={state === 'paid'} dashedOff={state === 'unpaid'} />
      <View style={[styles.words, { minWidth }]}>
        <Text numberOfLines={2} style={styles.name}>
          {name}
        </Text>
        {details.filter(Boolean).map(detail => (
          <Text key={detail} numberOfLines={2} style={styles.detail}>
            {detail}
          </Text>
        ))}
      </View>
      {children}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  line: { ...WORDS_AND_BUTTON, minHeight: 44, columnGap: 12, rowGap: 4 },
  words: { flex: 1 },
  name: TEXT.strong(theme),
  detail: TEXT.meta(theme),
}))
