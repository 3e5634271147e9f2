import { Screen } from '../screen/Screen'
import { Spinner } from './Spinner'

/** Stands for a screen that isn't known yet. */
export function LoadingScreen() {
  return (
    <Screen fullWidth>
      <Spinner fill />
    </Screen>
  )
}
