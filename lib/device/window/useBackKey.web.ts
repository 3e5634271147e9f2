import { useWhileFocused } from '../../async/focus'
import { useLatest } from '../../async/useLatest'
import { takeBrowserBack } from './pageHistory.web'

/** A browser has no back key, but its Back is pressed for the same: out of a form's step it would lose what was typed. */
export function useBackKey(onPress: (() => unknown) | undefined): void {
  const press = useLatest(() => void onPress?.())
  useWhileFocused(() => takeBrowserBack(press), onPress !== undefined)
}
