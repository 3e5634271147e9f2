import { useState } from 'react'

import { saveAttendance } from '@/lib/activities/api'
import { lowerLongDate, whoCount } from '@/lib/activities/roster'
import { useBusy } from '@/lib/async/useBusy'
import { CHECK_CONNECTION } from '@/lib/client/problems'
import { useBackKey } from '@/lib/device/window/useBackKey'
import type { Activity } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { firstNameOf } from '@/lib/text/format'
import { Button } from '@/ui/buttons/Button'
import { PaperCard } from '@/ui/cards/PaperCard'
import { FaceGrid } from '@/ui/faces/FaceGrid'
import { BackBar } from '@/ui/screen/BackBar'
import { BottomBar } from '@/ui/screen/BottomBar'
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
  /** With or without saving. */
  onClose: () => void
}

/** Where the host marks who came, face by face. */
export function AttendanceView({ activity, meeting, onClose }: Props) {
  const styles = useStyles()
  const { people, hasRoster, counts } = meeting
  const [overrides, setOverrides] = useState<Record<string, boolean>>({})
  const [saving, whileSaving] = useBusy()
  const marked = new Set(whoCount(people, activity.host.id, overrides).on)
  useBackKey(onClose)

  const save = async () => {
    // Without the roster everybody looks absent, which must not overwrite their marks and check-ins.
    const known = hasRoster ? people : people.filter(({ id }) => id in overrides)
    const entries = known.map(({ id }) => ({ userId: id, attended: marked.has(id) }))
    if (entries.length === 0) return onClose()
    await whileSaving(async () => {
      try {
        await saveAttendance(activity.id, entries)
        onClose()
      } catch {
        notify('Не удалось сохранить', CHECK_CONNECTION)
      }
    })
  }

  return (
    <Screen
      header={<BackBar subtitle={dotted(activity.title, lowerLongDate(activity.startsAt))} onBack={onClose} />}
      footer={
        <BottomBar>
          <Button label={`Готово — нас было ${marked.size}`} loading={saving} onPress={save} />
        </BottomBar>
      }
    >
      <ScrollBody style={styles.body}>
        <Text role="heading" style={styles.title}>
          Кто был · {marked.size} из {people.length}
        </Text>
        <Text style={styles.note}>Нажмите на лицо — отметка переключится. Отчёт только вам.</Text>
        <FaceGrid
          faces={people.map(person => ({ ...person, name: firstNameOf(person.name) }))}
          on={marked}
          dashedOff
          disabled={saving}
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
        <Text style={styles.note}>Видите только вы. Без оценок и рейтинга гостей.</Text>
      </ScrollBody>
    </Screen>
  )
}

const useStyles = themedStyles(theme => ({
  body: { gap: 16, paddingTop: 4 },
  title: TEXT.headline(theme),
  note: TEXT.note(theme),
}))
