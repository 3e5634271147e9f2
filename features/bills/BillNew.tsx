/** Whoever has paid for something at an activity enters it here and splits it between the members. */
import { useState } from 'react'

import { TourHint } from '@/features/onboarding/TourHint'
import { loadPeople } from '@/lib/activities/roster'
import { useLoad } from '@/lib/async/useLoad'
import { createBillOnce } from '@/lib/bills/api'
import { isGoneOrClosed } from '@/lib/client/api'
import { refusalMessage } from '@/lib/client/problems'
import { BackBar } from '@/ui/screen/BackBar'
import { Unloaded } from '@/ui/states/Unloaded'

import { EditorScreen } from './editor/EditorScreen'
import { useBillEditor } from './editor/useBillEditor'

const TITLE = 'Новый счёт'

export function BillNew({ activityId }: { activityId: string }) {
  // The initializer runs on the first render only, so every attempt to save goes through the same
  // function. Calling createBillOnce in the component's body would make a new one on each render
  // and lose whatever it remembers between attempts.
  const [createBill] = useState(() => createBillOnce(activityId))
  const editor = useBillEditor({
    isNew: true,
    send: createBill,
    failureText: 'Не удалось сохранить счёт. Проверьте поля и сеть.',
    loadMembers: () => loadPeople(activityId),
  })
  // Switches the load's mode: while there are no members it is repeated when the user returns, and
  // once they are known it counts as done.
  const hasMembers = editor.members.length > 0
  const roster = useLoad(() => loadPeople(activityId), [activityId], {
    once: hasMembers,
    onResume: !hasMembers,
    onLoaded: members => {
      // A second load that is still under way must not select everybody again.
      if (hasMembers) return
      editor.setMembers(members)
      // Only an explicit false leaves somebody out. Of three members whose attended is true,
      // undefined and false, the first two are selected.
      editor.change({ selected: members.filter(({ attended }) => attended !== false).map(({ id }) => id) })
    },
  })
  // A refusal replaces the screen only while there are no members. Later it leaves the editor
  // standing, along with what has been entered.
  if (isGoneOrClosed(roster.error) && !hasMembers) {
    return <Unloaded title={TITLE} of={roster} gone={refusalMessage(roster.error)} />
  }
  return (
    <>
      <EditorScreen
        header={<BackBar title={TITLE} />}
        editor={editor}
        saveLabel="Создать счёт"
        onRetryMembers={roster.state === 'failed' ? roster.reload : undefined}
      />
      <TourHint spot="bill" />
    </>
  )
}
