import type { ReactNode } from 'react'
import { View } from 'react-native'

interface Props {
  /** The form is on its way, and closes once it is taken: what is corrected meanwhile would be lost. */
  busy: boolean
  gap: number
  children: ReactNode
}

/** All that the host can change of a form, until they send it. */
export const Editable = ({ busy, gap, children }: Props) => (
  <View aria-hidden={busy} {...(busy && { inert: true })} style={[{ gap }, busy && { pointerEvents: 'none' }]}>
    {children}
  </View>
)
