import type { ReactNode } from 'react'
import { SafeAreaProvider } from 'react-native-safe-area-context'

const METRICS = { frame: { x: 0, y: 0, width: 390, height: 844 }, insets: { top: 24, right: 0, bottom: 0, left: 0 } }

/** The wrapper for components that ask for the edges of the screen. */
export const Phone = ({ children }: { children: ReactNode }) => (
  <SafeAreaProvider initialMetrics={METRICS}>{children}</SafeAreaProvider>
)
