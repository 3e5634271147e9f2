import { useState } from 'react'

import { useWhileFocused } from '@/lib/async/focus'

import { notify } from '../toast/toast'

/**
 * As `useLeaveWhenDone`, for a form that stays open to corrections while it is saved: closing, it would drop them.
 * It takes what the form holds, and on leaving what of that was saved.
 */
export function useLeaveWhenSaved<Form>(form: Form): (saved: Form, leave: () => void) => void {
  const [way, setWay] = useState<{ saved: Form; leave: () => void }>()
  useWhileFocused(() => {
    if (JSON.stringify(way?.saved) === JSON.stringify(form)) return way?.leave()
    setWay(undefined)
    notify('Сохранено без последних исправлений', 'Нажмите «Сохранить» ещё раз, чтобы внести и их.')
  }, way !== undefined)
  return (saved, leave) => setWay({ saved, leave })
}
