/** What a new bill and a changed one have in common: the draft, the receipts, the one error line, and saving. */
import { useState } from 'react'

import { useLatest } from '@/lib/async/useLatest'
import { havePaymentsStarted } from '@/lib/bills/api'
import { isGoneOrClosed, isRefusal } from '@/lib/client/api'
import { refusalMessage } from '@/lib/client/problems'
import { holds } from '@/lib/client/whatBecameOf'
import type { BillWrite } from '@/lib/records'
import type { GridFace } from '@/ui/faces/FaceDot'
import { goBack } from '@/ui/screen/goBack'
import { useLeaveWhenDone } from '@/ui/screen/useLeaveWhenDone'

import { shortName } from '../shared/billRules'
import { billBody, type BillDraft, draftFrom, draftProblem, withoutPeople } from './draft'
import { useReceipts } from './useReceipts'

interface Options {
  isNew: boolean
  send: (bill: BillWrite) => Promise<unknown>
  /** For a failure that has no better explanation. */
  failureText: string
  /** Those who can share the bill by now; undefined when that can't be read. */
  loadMembers: () => Promise<GridFace[] | undefined>
}

const namesOf = (people: GridFace[]): string => people.map(({ name }) => shortName(name)).join(', ')

export type BillEditor = ReturnType<typeof useBillEditor>

export function useBillEditor({ isNew, send, failureText, loadMembers }: Options) {
  const leave = useLeaveWhenDone()
  const [draft, setDraft] = useState(() => draftFrom())
  const [members, setMembers] = useState<GridFace[]>([])
  const [error, showError] = useState<string | null>(null)
  const [isSaving, setIsSaving] = useState(false)
  const receipts = useReceipts(showError)

  const bodyNow = useLatest((receiptUrls: string[]) => billBody(draft, receiptUrls))
  const change = (fields: Partial<BillDraft>) => setDraft(former => ({ ...former, ...fields }))

  function validate(receiptUrls: string[]): boolean {
    const problem = draftProblem(draft, receiptUrls, isNew)
    showError(problem)
    return !problem
  }

  /** Those who have left the meeting get onto no bill: with them it would be refused at each try. */
  async function takeOutWhoHasLeft(): Promise<string | null> {
    const present = (await loadMembers().catch(() => undefined)) ?? members
    const gone = members.filter(member => !present.some(({ id }) => id === member.id))
    if (gone.length === 0) return null
    setMembers(present)
    setDraft(former => withoutPeople(former, userId => gone.some(({ id }) => id === userId)))
    const verb = gone.length === 1 ? 'участвует' : 'участвуют'
    return `${namesOf(gone)} больше не ${verb} во встрече и в счёте. Проверьте, как он теперь делится.`
  }

  async function explain(failure: unknown): Promise<string> {
    // A new bill may have arrived without an answer, and somebody may have paid since.
    if (havePaymentsStarted(failure)) return 'Счёт уже нельзя изменить: кто-то отметил свою долю оплаченной.'
    if (isGoneOrClosed(failure)) return refusalMessage(failure) || failureText
    return (isRefusal(failure) && (await takeOutWhoHasLeft())) || failureText
  }

  // The form stays open while a save waits for its photos: what it holds by then is checked and sent.
  const submit = useLatest(async (receiptUrls: string[]): Promise<boolean> => {
    if (!validate(receiptUrls)) return false
    const body = bodyNow(receiptUrls)
    try {
      await send(body)
    } catch (failure) {
      showError(await explain(failure))
      return false
    }
    const uploaded = await receipts.whenUploaded()
    if (uploaded && holds(bodyNow(uploaded.urls), body)) return true
    showError('Счёт сохранён без последних исправлений. Нажмите ещё раз, чтобы внести и их.')
    return false
  })

  async function save(): Promise<void> {
    if (!validate(receipts.urls)) return
    setIsSaving(true)
    const uploaded = await receipts.whenUploaded()
    const isSaved = uploaded && (await submit(uploaded.urls))
    if (isSaved) leave(goBack)
    else setIsSaving(false)
  }

  return { isNew, draft, change, members, setMembers, receipts, error, showError, isSaving, save }
}
