/*
 * Lets the host tap faces to mark who came, then saves the result. Taps are kept as overrides on
 * top of the roster, and the set of people counted as present is derived from both on each render.
 * That one set drives the heading, the grid, the last figure and the button, and after a
 * successful save it is handed back to the meeting so that the page behind shows the same people.
 */
import { useState } from 'react'

import { MARKING_NOTE, type Marks, saveMarks } from '@/lib/activities/attendance'
import { whoCount } from '@/lib/activities/roster'
import { CHECK_CONNECTION } from '@/lib/client/problems'
import type { Activity } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { lowerLongDate } from '@/lib/text/format'
import { namesApart } from '@/lib/text/namesApart'
import { Button } from '@/ui/buttons/Button'
import { PaperCard } from '@/ui/cards/PaperCard'
import { FaceGrid } from '@/ui/faces/FaceGrid'
import { useSaveForm } from '@/ui/fields/useSaveForm'
import { BackBar } from '@/ui/screen/BackBar'
import { BottomBar } from '@/ui/screen/BottomBar'
import { closeInFront } from '@/ui/screen/goBack'
import { Screen } from '@/ui/screen/Screen'
import { ScrollBody } from '@/ui/screen/ScrollBody'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'
import { notify } from '@/ui/toast/toast'

import { Stats } from './Stats'
import type { PastMeeting } from './usePastMeeting'

interface Props {
  activity: Activity
  meeting: PastMeeting
  meId?: string
  /** With or without saving. */
  onClose: () => void
}

/** Where the host marks who came, face by face. */
export function AttendanceView({ activity, meeting, meId, onClose }: Props) {
  const styles = useStyles()
  const { people, isRosterLoading, isRosterRead, counts } = meeting
  const [overrides, setOverrides] = useState<Marks>({})
  // Whoever marks the others was there: saved as absent, they could not look back on the meeting.
  const me = isRosterRead ? people.find(({ id }) => id === meId) : undefined
  // The viewer's own default applies only while their attendance is unrecorded. The overrides are
  // spread last, so a tap on one's own face still wins: { me: true } followed by { me: false }
  // gives false.
  const marks: Marks = me && me.attended == null ? { [me.id]: true, ...overrides } : overrides
  const shorten = namesApart(people.map(({ name }) => name))
  const marked = new Set(whoCount(people, activity.host.id, marks).on)

  const { saving, save, back } = useSaveForm({
    typed: overrides,
    stepBack: () => closeInFront(onClose),
    check: () => true,
    send: async () => {
      // The roster is passed on only if it has really been read; otherwise saveMarks gets
      // undefined and must do without the list.
      await saveMarks(activity.id, isRosterRead ? people : undefined, activity.host.id, marks)
      // Runs only after the save has succeeded: if saveMarks rejects, the page behind keeps the
      // attendance it had.
      meeting.showMarks(marked)
    },
    leave: onClose,
    onFailure: () => notify('Не удалось сохранить', CHECK_CONNECTION),
  })

  return (
    <Screen
      header={<BackBar subtitle={dotted(activity.title, lowerLongDate(activity.startsAt))} onBack={back} />}
      footer={
        <BottomBar>
          <Button label={`Готово — нас было ${marked.size}`} loading={saving || isRosterLoading} onPress={save} />
        </BottomBar>
      }
    >
      <ScrollBody busy={saving} style={styles.body}>
        <Text role="heading" style={styles.title}>
          Кто был · {marked.size} из {people.length}
        </Text>
        <Text style={styles.note}>{MARKING_NOTE}</Text>
        <FaceGrid
          faces={people.map(person => ({ ...person, name: shorten(person.name) }))}
          on={marked}
          dashedOff
          onToggle={({ id }) => setOverrides({ ...overrides, [id]: !marked.has(id) })}
        />
        <PaperCard>
          <Stats
            stats={[
              ['записалось', counts.signedUp],
              ['подтвердили', counts.confirmed],
              ['пришло', marked.size],
            ]}
          />
        </PaperCard>
      </ScrollBody>
    </Screen>
  )
}

const useStyles = themedStyles(theme => ({
  body: { gap: 16 },
  title: TEXT.headline(theme),
  note: TEXT.note(theme),
}))
