/** What a new bill and a changed one have in common: the draft, the receipts, the one error line, and saving. */
import { useState } from 'react'

import { havePaymentsStarted } from '@/lib/bills/api'
import { isGoneOrClosed, isRefusal } from '@/lib/client/api'
import { invalidValueMessage, refusalMessage } from '@/lib/client/problems'
import { unlessSilent } from '@/lib/client/whatBecameOf'
import type { BillWrite } from '@/lib/records'
import type { GridFace } from '@/ui/faces/FaceDot'
import { useSaveForm } from '@/ui/fields/useSaveForm'
import { useNotifyIfLeft } from '@/ui/screen/useNotifyIfLeft'

import { shortNames } from '../shared/billRules'
import { billBody, type BillDraft, draftFrom, draftProblem, withoutPeople } from './draft'
import { UPLOAD_FAILED, useReceipts } from './useReceipts'

interface Options {
  isNew: boolean
  send: (bill: BillWrite) => Promise<unknown>
  /** For a failure that has no better explanation. */
  failureText: string
  /** Those who can share the bill by now; undefined when that can't be read. */
  loadMembers: () => Promise<GridFace[] | undefined>
}

const NOT_SAVED = 'Счёт не сохранён'
const LOOK_FOR_BILL = 'Счёт мог сохраниться — проверьте расходы, когда появится связь.'
const CHECK_AMOUNT = 'Проверьте сумму счёта, когда появится связь.'

export type BillEditor = ReturnType<typeof useBillEditor>

export function useBillEditor({ isNew, send, failureText, loadMembers }: Options) {
  const [draft, setDraft] = useState(() => draftFrom())
  const [members, setMembers] = useState<GridFace[]>([])
  const [error, setError] = useState<{ text?: string | null; draft?: BillDraft }>()
  const showError = (text: string | null) => setError({ text })
  const notifyIfLeft = useNotifyIfLeft()
  const receipts = useReceipts(showError)

  const change = (fields: Partial<BillDraft> | ((former: BillDraft) => Partial<BillDraft>)) =>
    setDraft(former => ({ ...former, ...(typeof fields === 'function' ? fields(former) : fields) }))

  /** Those who have left the meeting get onto no bill: with them it would be refused at each try. */
  async function takeOutWhoHasLeft(): Promise<string | null> {
    const present = (await unlessSilent(loadMembers()).catch(() => undefined)) ?? members
    const gone = members.filter(member => !present.some(({ id }) => id === member.id))
    if (gone.length === 0) return null
    setMembers(present)
    setDraft(former => withoutPeople(former, userId => gone.some(({ id }) => id === userId)))
    const shorten = shortNames(members.map(({ name }) => name))
    const names = gone.map(({ name }) => shorten(name))
    const verb = gone.length === 1 ? 'участвует' : 'участвуют'
    return `${names.join(', ')} больше не ${verb} во встрече и в счёте. Проверьте, как он теперь делится.`
  }

  /** Empty when there is nothing better to say than that it failed. */
  async function explain(failure: unknown): Promise<string> {
    // A new bill may have arrived without an answer, and somebody may have paid since.
    if (havePaymentsStarted(failure)) return 'Счёт уже нельзя изменить: кто-то отметил свою долю оплаченной.'
    if (isGoneOrClosed(failure)) return refusalMessage(failure)
    return (isRefusal(failure) && (await takeOutWhoHasLeft())) || invalidValueMessage(failure)
  }

  const saving = useSaveForm({
    // A stored bill is there with its members, and those of a new one select themselves.
    typed: isNew || members.length > 0 ? { ...draft, selected: undefined, photos: receipts.photos } : undefined,
    check: uploaded => {
      setError({ draft })
      return !draftProblem(draft, uploaded?.urls ?? receipts.urls, isNew)
    },
    whenUploaded: receipts.whenUploaded,
    onUploadFailed: () => notifyIfLeft(NOT_SAVED, UPLOAD_FAILED),
    send: ({ urls }) => send(billBody(draft, urls)),
    onFailure: async (failure, mayBeDone) => {
      const reason = await explain(failure)
      showError(reason || failureText)
      if (mayBeDone) notifyIfLeft('Ответа не было', isNew ? LOOK_FOR_BILL : CHECK_AMOUNT)
      else notifyIfLeft(NOT_SAVED, reason || 'Проверьте поля и сеть.')
    },
  })

  // What is wrong with the draft stands there until the next change, and a failure until it is tried again. A photo may
  // arrive after the press that missed it.
  const shownError = error?.draft === draft ? draftProblem(draft, receipts.urls, isNew) : error?.text
  return { isNew, draft, change, members, setMembers, receipts, error: shownError, showError, ...saving }
}
