/** What a new bill and a changed one have in common: the draft, the receipts, the one error line, and saving. */
import { useState } from 'react'

import { useLatest } from '@/lib/async/useLatest'
import { havePaymentsStarted } from '@/lib/bills/api'
import type { BillWrite } from '@/lib/records'
import { goBack } from '@/ui/screen/goBack'
import { useLeaveWhenDone } from '@/ui/screen/useLeaveWhenDone'

import { billBody, type BillDraft, draftFrom, draftProblem } from './draft'
import { useReceipts } from './useReceipts'

interface Options {
  isNew: boolean
  send: (bill: BillWrite) => Promise<unknown>
  /** For a failure that has no better explanation. */
  failureText: string
}

export type BillEditor = ReturnType<typeof useBillEditor>

export function useBillEditor({ isNew, send, failureText }: Options) {
  const leave = useLeaveWhenDone()
  const [draft, setDraft] = useState(() => draftFrom())
  const [error, showError] = useState<string | null>(null)
  const [isSaving, setIsSaving] = useState(false)
  const receipts = useReceipts(showError)

  const change = (fields: Partial<BillDraft>) => setDraft(former => ({ ...former, ...fields }))

  function validate(receiptUrls: string[]): boolean {
    const problem = draftProblem(draft, receiptUrls, isNew)
    showError(problem)
    return !problem
  }

  // The form stays open while a save waits for its photos: what it holds by then is checked and sent.
  const submit = useLatest(async (receiptUrls: string[]): Promise<boolean> => {
    if (!validate(receiptUrls)) return false
    try {
      await send(billBody(draft, receiptUrls))
      return true
    } catch (failure) {
      showError(
        // A new bill may have arrived without an answer, and somebody may have paid since.
        havePaymentsStarted(failure) ? 'Счёт уже нельзя изменить: кто-то отметил свою долю оплаченной.' : failureText,
      )
      return false
    }
  })

  async function save(): Promise<void> {
    if (!validate(receipts.urls)) return
    setIsSaving(true)
    const uploaded = await receipts.whenUploaded()
    const isSaved = uploaded && (await submit(uploaded.urls))
    if (isSaved) leave(goBack)
    else setIsSaving(false)
  }

  return { isNew, draft, change, receipts, error, showError, isSaving, save }
}
