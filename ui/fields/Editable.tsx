import { type ComponentProps, useEffect } from 'react'
import { Keyboard, View } from 'react-native'

interface Props extends ComponentProps<typeof View> {
  /** The form is on its way, and closes once it is taken: what is corrected meanwhile would be lost. */
  busy: boolean
}

/** All that people can change of a form, until they send it. */
export function Editable({ busy, style, ...view }: Props) {
  useEffect(() => {
    if (busy) Keyboard.dismiss()
  }, [busy])

  return (
    <View
      {...view}
      aria-hidden={busy}
      {...(busy && { inert: true })}
      style={[style, busy && { pointerEvents: 'none' }]}
    />
  )
}
