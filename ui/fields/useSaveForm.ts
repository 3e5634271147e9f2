import { useRef, useState } from 'react'

import { useOnceFocused } from '@/lib/async/focus'
import { useLatest } from '@/lib/async/useLatest'
import { didNothing, isRefusal } from '@/lib/client/api'
import { hasMissed } from '@/lib/client/changes'
import { notifyFailure } from '@/lib/client/problems'
import { nextMoment } from '@/lib/client/requests'
import { useQuestionOnUnload } from '@/lib/device/window/pageHistory'

import { goBack } from '../screen/goBack'
import { type FormBack, useFormBack } from '../screen/useFormBack'
import { notify } from '../toast/toast'

interface Options<Uploaded, Saved> extends Pick<FormBack, 'typed' | 'stepBack'> {
  /** Shows what is missing, and tells whether nothing is. */
  check: (uploaded?: Uploaded) => boolean
  /** Waits for what goes with the form, as its photos; null when that can't be had, which is told by then. */
  whenUploaded?: () => Promise<Uploaded | null>
  /** It couldn't be had, and the form has not been given up meanwhile. */
  onUploadFailed?: () => void
  /** Sends what the form holds. */
  send: (uploaded: Uploaded) => Promise<Saved>
  /** The way on from a form that was taken, unless it leads back. */
  leave?: (saved: Saved) => void
  /** A toast unless told otherwise. `mayBeDone`: the service may hold what was sent, now or by a former try. */
  onFailure?: (error: unknown, mayBeDone: boolean) => unknown
}

/**
 * Saves a form and leaves it. Photos take any time: until they are there the form stays open, and only then is it read.
 * From there on it `isSent`, and `Editable` keeps it from corrections. Once taken it stays so while its screen closes.
 */
export function useSaveForm<Uploaded, Saved>({
  typed,
  stepBack,
  check,
  whenUploaded = async () => ({}) as Uploaded,
  onUploadFailed,
  send,
  leave = goBack,
  onFailure = (error, mayBeDone) =>
    mayBeDone
      ? notify('Ответа не было', 'Возможно, всё уже сохранено. Проверьте, когда появится связь.')
      : notifyFailure('Не удалось сохранить', error),
}: Options<Uploaded, Saved>) {
  const onceFocused = useOnceFocused()
  const [state, setState] = useState<'open' | 'uploading' | 'sent'>('open')
  const saving = state !== 'open'
  const isSent = state === 'sent'
  const isUnsure = useRef(false)
  const { back, isGivenUp } = useFormBack({ typed, isSent, stepBack })
  // Unlike a closed form, a reloaded page stops what is under way.
  useQuestionOnUnload(saving)

  const deliver = useLatest(async (uploaded: Uploaded | null) => {
    if (!uploaded) onUploadFailed?.()
    if (!uploaded || !check(uploaded)) return setState('open')
    setState('sent')
    const sentAt = nextMoment()
    try {
      const saved = await send(uploaded)
      onceFocused(() => leave(saved))
    } catch (error) {
      // A form that reads before it writes may have failed at that. What others do meanwhile doesn't count.
      isUnsure.current ||= hasMissed(sentAt, []) && !didNothing(error)
      await onFailure(error, isUnsure.current && !isRefusal(error))
      setState('open')
    }
  })

  const save = async () => {
    if (!check()) return
    setState('uploading')
    const uploaded = await whenUploaded()
    if (!isGivenUp()) await deliver(uploaded)
  }

  return { saving, isSent, save, back }
}
