/** The people of the circle's list. */
import type { PropsWithChildren } from 'react'
import { View } from 'react-native'

import { handleOf, openProfile } from '@/lib/people/person'
import type { Person } from '@/lib/records'
import { RowButton } from '@/ui/buttons/RowButton'
import { PersonLine } from '@/ui/faces/PersonLine'
import { Icon } from '@/ui/icons/Icon'
import { Pill } from '@/ui/pills/Pill'
import { Pressable } from '@/ui/Pressable'
import { LiveRegion } from '@/ui/states/LiveRegion'
import { Text } from '@/ui/Text'
import { outlinedPill, SHAPE, TEXT, themedStyles, useTheme } from '@/ui/theme'

import type { Standing } from './circleRules'

interface RequestProps {
  person: Person
  onAnswer: (accepts: boolean) => void
}

/**
 * Both buttons end in the one callback, with true for accepting and false for declining. The
 * visible labels are the same on each request, so the spoken ones add the person's name to tell
 * them apart.
 */
export const RequestRow = ({ person, onAnswer }: RequestProps) => (
  <Row person={person} wraps>
    <Pill filled label="Принять" spoken={`Принять заявку: ${person.name}`} onPress={() => onAnswer(true)} />
    <Pill label="Нет" spoken={`Нет, отклонить заявку: ${person.name}`} onPress={() => onAnswer(false)} />
  </Row>
)

interface MemberProps {
  person: Person
  standing: Standing
  isTicked: boolean
  onTick: () => void
  /**
   * The promise is returned to `RowButton` through its press handler, so the button can follow the
   * request to its end.
   */
  onAsk: () => Promise<void>
}

/**
 * The standing decides what precedes the tick: nothing for somebody linked, a note for somebody
 * asked, and the button for the rest. Note and button share one live region, so the change from
 * one to the other happens inside a region that is already there and can be announced.
 */
export function MemberRow({ person, standing, isTicked, onTick, onAsk }: MemberProps) {
  const styles = useStyles()
  // The tick's fill is the ink colour, so the check mark on it takes the background colour to
  // stand out.
  const { bg } = useTheme()
  return (
    <Row person={person} isTicked={isTicked}>
      {standing !== 'linked' && (
        // Lists reuse their rows: a request under way belongs to its person alone.
        <LiveRegion key={person.id}>
          {standing === 'asked' ? (
            <Text style={styles.asked}>Отправлено</Text>
          ) : (
            <RowButton label="В круг" spoken={`Добавить в круг: ${person.name}`} onPress={onAsk} />
          )}
        </LiveRegion>
      )}
      <Pressable
        role="checkbox"
        label={`Выбрать: ${person.name}`}
        aria-checked={isTicked}
        hitSlop={8}
        onPress={onTick}
        style={[styles.tick, isTicked && styles.ticked]}
      >
        {isTicked && <Icon name="check" size={18} color={bg} />}
      </Pressable>
    </Row>
  )
}

/**
 * The children are the row's actions. `isTicked` and `wraps` may be left out: a request is never
 * ticked, and only requests ask for wrapping.
 */
type RowProps = PropsWithChildren<{ person: Person; isTicked?: boolean; wraps?: boolean }>

/**
 * The frame shared by requests and members. Pressing the person opens the profile, while the
 * actions are handed over separately and keep their own presses.
 */
function Row({ person, isTicked, wraps, children }: RowProps) {
  const styles = useStyles()
  return (
    <PersonLine
      person={person}
      size={48}
      tone="ink"
      nameLines={2}
      detail={handleOf(person)}
      spoken={person.name}
      onPress={() => openProfile(person.id)}
      action={<View style={styles.actions}>{children}</View>}
      wraps={wraps}
      style={[styles.row, isTicked && styles.tickedRow]}
    />
  )
}

/**
 * The row's margin of -10 and its padding of 10 cancel out: the content keeps the list's edge,
 * while the ticked background reaches 10 beyond it on both sides. The tick measures 30, and its
 * `hitSlop` of 8 on each side makes the touch area 46.
 */
const useStyles = themedStyles(theme => ({
  row: { marginHorizontal: -10, marginBottom: 2, paddingHorizontal: 10, borderRadius: SHAPE.radiusCard },
  tickedRow: { backgroundColor: theme.panel },
  actions: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  asked: TEXT.meta(theme),
  tick: { ...outlinedPill(theme), width: 30, height: 30, alignItems: 'center', justifyContent: 'center' },
  ticked: { backgroundColor: theme.ink },
}))
