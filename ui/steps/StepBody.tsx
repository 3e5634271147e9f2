import type { ComponentProps } from 'react'
import { StyleSheet, View } from 'react-native'

import { catchFocus } from '@/lib/device/window/focus'

import { ScrollBody } from '../screen/ScrollBody'

/** The fields of one step. When the button that led here is gone, the keyboard goes on from their top. */
export function StepBody({ children, ...body }: ComponentProps<typeof ScrollBody>) {
  return (
    <ScrollBody dragHidesKeyboard {...body}>
      <View ref={catchFocus} tabIndex={-1} style={styles.start} />
      {children}
    </ScrollBody>
  )
}

const styles = StyleSheet.create({ start: { position: 'absolute', top: 0, opacity: 0 } })
