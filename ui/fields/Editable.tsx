import { type ReactNode, useEffect } from 'react'
import { Keyboard, type StyleProp, View, type ViewStyle } from 'react-native'

interface Props {
  /** The form is on its way, and closes once it is taken: what is corrected meanwhile would be lost. */
  busy: boolean
  style: StyleProp<ViewStyle>
  children: ReactNode
}

/** All that people can change of a form, until they send it. */
export function Editable({ busy, style, children }: Props) {
  useEffect(() => {
    if (busy) Keyboard.dismiss()
  }, [busy])

  return (
    <View aria-hidden={busy} {...(busy && { inert: true })} style={[style, busy && { pointerEvents: 'none' }]}>
      {children}
    </View>
  )
}
