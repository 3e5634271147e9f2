/*
 * Shows the people of an activity as yes/no switches and stores the answers on request. An answer
 * comes from the unsaved marks first and from the loaded roster second; a press only adds to the
 * marks, and a successful save folds them into the loaded roster and empties them. The search text
 * belongs to the parent, while the marks and the number of rows shown live here, so narrowing the
 * list loses no unsaved mark.
 */
import { useState } from 'react'
import { View } from 'react-native'

import { PeopleSearchField } from '@/features/organising/PeopleSearchField'
import { type Marks, saveMarks } from '@/lib/activities/attendance'
import { loadRoster, wasThere } from '@/lib/activities/roster'
import { useBusy } from '@/lib/async/useBusy'
import { useLoad } from '@/lib/async/useLoad'
import { notifyFailure } from '@/lib/client/problems'
import type { Activity, ActivityMember } from '@/lib/records'
import { folded } from '@/lib/text/folded'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { TextLink } from '@/ui/buttons/TextLink'
import { Section } from '@/ui/cards/Section'
import { Avatar } from '@/ui/faces/Avatar'
import { Editable } from '@/ui/fields/Editable'
import { Pressable } from '@/ui/Pressable'
import { useFormBack } from '@/ui/screen/useFormBack'
import { Text } from '@/ui/Text'
import { DIMMED, outlinedPill, TEXT, themedStyles } from '@/ui/theme'
import { notify } from '@/ui/toast/toast'

const PAGE_SIZE = 100

interface Props {
  activity: Activity
  query: string
  onQuery: (query: string) => void
}

/** Where the host marks who came. */
export function AttendanceList({ activity, query, onQuery }: Props) {
  const { id, host } = activity
  const loaded = useLoad(() => loadRoster(id), [id], { follows: activity })
  /** Only what the host has changed here, and not saved yet. */
  const [marks, setMarks] = useState<Marks>({})
  // Grows by a page with each press of the link and is not reset by a new query.
  const [shownCount, setShownCount] = useState(PAGE_SIZE)
  const [saving, whileSaving] = useBusy()
  useFormBack({ typed: marks, isSent: saving })

  // An empty roster counts as none: the rows then come from the activity itself, and `saveMarks`
  // gets undefined.
  const roster = loaded.data?.length ? loaded.data : undefined
  const people: ActivityMember[] = roster ?? activity.people ?? []
  const name = folded(query.trim())
  const matching = people.filter(person => folded(person.name).includes(name))
  // Negative when fewer match than may be shown: 11 matches with 200 rows allowed give -189, so
  // the link tests for more than 0.
  const hiddenCount = matching.length - shownCount

  // `??` rather than `||`, because an explicit false in the marks must win over a stored yes.
  const hasCome = (person: ActivityMember) => marks[person.id] ?? wasThere(person, host.id)

  const save = async () => {
    await whileSaving(async () => {
      try {
        // Has to succeed before anything changes here. If it throws, the marks stay as they are
        // and can be sent again.
        await saveMarks(id, roster, host.id, marks)
        // Covers all people, not just those who match the query, and must use the marks before
        // they are emptied.
        loaded.set(people.map(person => ({ ...person, attended: hasCome(person) })))
        setMarks({})
        notify('Сохранено', 'Отметки о приходе обновлены.')
      } catch {
        notifyFailure('Не удалось сохранить')
      }
    })
  }

  // The search field depends on the number of all people, not of the matches, or it would vanish
  // while somebody types.
  return (
    <Section title="Кто пришёл?">
      {people.length > PAGE_SIZE && <PeopleSearchField value={query} onChange={onQuery} />}
      <Editable busy={saving} style={{ gap: 10 }}>
        {matching.slice(0, shownCount).map(person => (
          <AttendanceRow
            key={person.id}
            person={person}
            hasCome={hasCome(person)}
            onChange={attended => setMarks(before => ({ ...before, [person.id]: attended }))}
          />
        ))}
      </Editable>
      {hiddenCount > 0 && (
        <TextLink
          label={`Показать ещё ${Math.min(PAGE_SIZE, hiddenCount)} (осталось ${hiddenCount})`}
          onPress={() => setShownCount(shownCount + PAGE_SIZE)}
        />
      )}
      <SecondaryAction label={saving ? 'Сохранение…' : 'Сохранить'} disabled={saving} onPress={save} />
    </Section>
  )
}

interface RowProps {
  person: ActivityMember
  hasCome: boolean
  onChange: (hasCome: boolean) => void
}

/**
 * Keeps no answer of its own: a press reports the opposite of `hasCome`, and the row changes once
 * the parent passes the new value.
 */
function AttendanceRow({ person, hasCome, onChange }: RowProps) {
  const styles = useStyles()
  return (
    <View style={styles.row}>
      <Avatar {...person} size={36} />
      <Text numberOfLines={1} style={styles.name}>
        {person.name}
      </Text>
      <Pressable
        role="switch"
        label={`${person.name}: ${hasCome ? 'да' : 'нет'}`}
        aria-checked={hasCome}
        hitSlop={6}
        onPress={() => onChange(!hasCome)}
        style={({ pressed }) => [styles.mark, hasCome && styles.come, pressed && DIMMED]}
      >
        <Text style={[styles.markLabel, hasCome && styles.comeLabel]}>{hasCome ? 'Да' : 'Нет'}</Text>
      </Pressable>
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  row: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 10 },
  name: { ...TEXT.plain(theme), flex: 1 },
  mark: {
    ...outlinedPill(theme),
    minWidth: 104,
    alignItems: 'center',
    paddingVertical: 7,
    paddingHorizontal: 14,
    backgroundColor: theme.surface,
  },
  come: { backgroundColor: theme.ink },
  markLabel: TEXT.label(theme),
  comeLabel: { color: theme.bg },
}))
