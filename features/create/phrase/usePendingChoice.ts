import { useState } from 'react'

/** A choice that counts only once it is confirmed. It outlasts a sheet that is merely closed. */
export function usePendingChoice<Choice>(given: Choice, onPick: (choice: Choice) => void, onClose: () => void) {
  const [pending, choose] = useState<Choice>()
  const chosen = pending ?? given
  const onCancel = () => {
    choose(undefined)
    onClose()
  }
  const onDone = () => {
    choose(undefined)
    onPick(chosen)
  }
  return { chosen, choose, onCancel, onDone }
}
