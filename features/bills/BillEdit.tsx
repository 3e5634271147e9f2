/** The payer changes or deletes a bill, as long as nobody has paid their share. */
import { useOnceFocused } from '@/lib/async/focus'
import { useLoad } from '@/lib/async/useLoad'
import { changeBill, deleteBill, havePaymentsStarted } from '@/lib/bills/api'
import { isNotFound } from '@/lib/client/api'
import { askUser } from '@/lib/device/dialogs/askUser'
import { TextLink } from '@/ui/buttons/TextLink'
import { BackBar } from '@/ui/screen/BackBar'
import { leaveDeleted } from '@/ui/screen/goBack'
import { useNotifyIfLeft } from '@/ui/screen/useNotifyIfLeft'
import { Unloaded } from '@/ui/states/Unloaded'
import { SHAPE, themedStyles } from '@/ui/theme'

import { draftFrom } from './editor/draft'
import { EditorScreen } from './editor/EditorScreen'
import { loadForEditing } from './editor/loadForEditing'
import { useBillEditor } from './editor/useBillEditor'
import { receiptsOf } from './shared/billRules'

const TITLE = 'Изменить счёт'

/**
 * One load fills the editor's draft, its receipts and its members. From then on the editor holds
 * what the user sees, while the loaded bill serves only to tell that loading is done and where to
 * go after deletion.
 */
export function BillEdit({ billId }: { billId: string }) {
  const styles = useStyles()
  const leave = useOnceFocused()
  const notifyIfLeft = useNotifyIfLeft()
  const editor = useBillEditor({
    isNew: false,
    send: bill => changeBill(billId, bill),
    failureText: 'Не удалось сохранить изменения. Проверьте поля и сеть.',
    // Fetches the bill again but takes only the members from it, so that asking for them anew
    // leaves the user's edits alone.
    loadMembers: async () => (await loadForEditing(billId)).members,
  })
  // onLoaded overwrites the whole draft, so a repeated load would throw away whatever had been
  // typed since. That is why it runs once for a bill.
  const loaded = useLoad(() => loadForEditing(billId), [billId], {
    once: true,
    onLoaded: ({ bill, members }) => {
      editor.change(draftFrom(bill))
      // Receipts are kept apart from the draft's other fields, so changing the draft alone would
      // leave them out.
      editor.receipts.reset(receiptsOf(bill))
      editor.setMembers(members)
    },
  })

  async function remove(): Promise<void> {
    const isSure = await askUser({
      title: 'Удалить счёт?',
      message: 'Счёт исчезнет у всех участников. Это нельзя отменить.',
      confirm: 'Удалить',
      danger: true,
    })
    if (!isSure) return
    // Without a loaded bill, or with one that names no activity, the way out leads to the start
    // page instead of the activity's bills.
    const activityId = loaded.data?.bill.activityId
    // Both outcomes go to a single then, so the second handler answers only for a failed deletion.
    // With a trailing catch, an error thrown while leaving would be reported as a bill that could
    // not be deleted.
    await deleteBill(billId).then(
      () => leave(() => leaveDeleted(activityId ? `/bills/${encodeURIComponent(activityId)}` : '/')),
      error => {
        const reason = havePaymentsStarted(error)
          ? 'Счёт уже нельзя удалить: кто-то отметил свою долю оплаченной.'
          : 'Не удалось удалить счёт. Проверьте сеть.'
        // The reason goes to the editor for a user who is still here, and to a notice for one who
        // left while the request was under way.
        editor.showError(reason)
        notifyIfLeft(reason)
      },
    )
  }

  // Stands below the hooks, since React needs them to run in the same order on every render, also
  // while nothing is loaded.
  if (!loaded.data) {
    return <Unloaded title={TITLE} of={loaded} gone={isNotFound(loaded.error) && 'Счёт удалён.'} />
  }
  return (
    <EditorScreen header={<BackBar title={TITLE} />} editor={editor} saveLabel="Сохранить">
      <TextLink danger label="Удалить счёт" hitSlop={4} onPress={remove} style={styles.remove} />
    </EditorScreen>
  )
}

const useStyles = themedStyles(theme => ({
  remove: {
    alignItems: 'center',
    marginTop: 6,
    paddingTop: 12,
    borderTopWidth: SHAPE.borderWidth,
    borderTopColor: theme.line,
  },
}))
