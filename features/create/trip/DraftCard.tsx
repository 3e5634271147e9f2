/*
 * Puts the caller's inputs in an outlined card above a cancel and a save button. It holds no draft
 * and checks nothing: the caller owns the values, and closing the card is up to its handlers.
 */
import type { ReactNode } from 'react'
import { View } from 'react-native'

import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { outlinedCard, themedStyles } from '@/ui/theme'

interface Props {
  saveLabel: string
  /**
   * False disables saving only; cancelling stays possible.
   */
  canSave: boolean
  onSave: () => void
  onCancel: () => void
  children: ReactNode
}

/** The frame of the small form in which a leg or a stay is typed. */
export function DraftCard({ saveLabel, canSave, onSave, onCancel, children }: Props) {
  const styles = useStyles()
  return (
    <View style={styles.card}>
      {children}
      <View style={styles.buttons}>
        <SecondaryAction share label="Отмена" onPress={onCancel} />
        <PrimaryAction share label={saveLabel} disabled={!canSave} onPress={onSave} />
      </View>
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  card: { ...outlinedCard(theme), gap: 12, padding: 14 },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 12, marginVertical: 4 },
}))
