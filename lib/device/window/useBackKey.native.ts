import { BackHandler } from 'react-native'

import { useWhileFocused } from '../../async/focus'
import { useLatest } from '../../async/useLatest'

/**
 * Takes Android's back key while the screen has the focus. Without `onPress` the key is the navigator's:
 * `useBackKey(step > 0 ? stepBack : undefined)`.
 */
export function useBackKey(onPress: (() => unknown) | undefined): void {
  const press = useLatest(() => {
    onPress?.()
    return true
  })
  useWhileFocused(() => {
    const key = BackHandler.addEventListener('hardwareBackPress', press)
    return () => key.remove()
  }, onPress !== undefined)
}
