import { useLatest } from '@/lib/async/useLatest'

import { notify } from '../toast/toast'
import { useLeaveWhenDone } from './useLeaveWhenDone'

/**
 * As `useLeaveWhenDone`, for a form that stays open to corrections while it is saved: closing, it would drop them.
 * It takes what the form holds, and on leaving what of that was saved.
 */
export function useLeaveWhenSaved<Form>(form: Form): (saved: Form, leave: () => void) => void {
  const leaveWhenDone = useLeaveWhenDone()
  const leaveUnlessCorrected = useLatest((saved: Form, leave: () => void) => {
    if (JSON.stringify(saved) === JSON.stringify(form)) return leave()
    notify('Сохранено без последних исправлений', 'Нажмите «Сохранить» ещё раз, чтобы внести и их.')
  })
  return (saved, leave) => leaveWhenDone(() => leaveUnlessCorrected(saved, leave))
}
