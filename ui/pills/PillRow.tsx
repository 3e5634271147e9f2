import type { ReactNode } from 'react'
import { View } from 'react-native'

/** Pills side by side, in as many lines as they need. */
export function PillRow({ children }: { children: ReactNode }) {
  return <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 8 }}>{children}</View>
}
