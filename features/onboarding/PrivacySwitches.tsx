/*
 * Draws one toggle for each entry of `PRIVACY_ROWS`, in that order, and keeps no state: values
 * come from `privacy`, and changes go up through `onChange`.
 */
import { View } from 'react-native'

import type { Privacy } from '@/lib/records'
import { ToggleRow } from '@/ui/choices/ToggleRow'
import { outlinedCard, themedStyles } from '@/ui/theme'

import { PRIVACY_ROWS } from './privacy'

interface Props {
  privacy: Privacy
  disabled?: boolean
  /**
   * Receives just the switched key with its new value, so the parent has to merge it into the
   * other settings.
   */
  onChange: (change: Partial<Privacy>) => void
}

export function PrivacySwitches({ privacy, disabled, onChange }: Props) {
  const styles = useStyles()
  return (
    <View style={styles.rows}>
      {PRIVACY_ROWS.map(({ key, title, hint }) => (
        <ToggleRow
          key={key}
          title={title}
          hint={hint}
          value={privacy[key]}
          disabled={disabled}
          onChange={value => onChange({ [key]: value })}
          style={styles.card}
        />
      ))}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  rows: { gap: 12 },
  card: { ...outlinedCard(theme), padding: 16, backgroundColor: theme.surface },
}))
