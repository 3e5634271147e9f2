/** What stands under the map: the user's own sharing, and the others. */
import { View } from 'react-native'

import type { MeetingPhase } from '@/lib/activities/phases'
import { formatClock } from '@/lib/text/format'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { SideScroll } from '@/ui/screen/SideScroll'
import { Text } from '@/ui/Text'
import { SHAPE, TEXT, themedStyles } from '@/ui/theme'

import { liveMapSharingRow, liveMapSheetEmpty } from './rules'
import { SharingRow } from './SharingRow'
import { notSharingText } from './texts'
import type { Actions } from './useActions'
import type { LiveMapData } from './useLiveMap'
import type { Sharing } from './useSharing'
import { WhereaboutsChip } from './WhereaboutsChip'

interface Props {
  map: Pick<LiveMapData, 'activity' | 'error' | 'isGone' | 'polledAt' | 'rows' | 'others'>
  sharing: Sharing
  actions: Actions
  /** Undefined until the meeting has loaded. */
  phase?: MeetingPhase
  now: number
  /**
   * While undefined, no chip is marked as selected.
   */
  selectedId?: string
  onSelect: (userId: string) => void
}

/**
 * Has three outcomes: an error with at most a way to stop sharing, nothing at all, or the sharing
 * row followed by either the chips or a question for the chat.
 */
export function PeopleSheet({ map, sharing, actions, phase, now, selectedId, onSelect }: Props) {
  const styles = useStyles()
  const { activity, error, isGone, polledAt, rows, others } = map

  // Returns before the chips, so no whereabouts are listed during an error. Offline after a
  // successful poll, the text gives the time of that poll; otherwise the error's own text is
  // shown.
  if (error) {
    return (
      <View style={styles.sheet}>
        <Text role="alert" style={styles.problem}>
          {error.offline && polledAt ? `Данные на ${formatClock(polledAt)} — позже могли измениться` : error.text}
        </Text>
        {/* Stopping needs no service. Without positions, only the meeting's record tells of another device. */}
        {(sharing.isOn || (!isGone && activity?.mySharing)) && <SharingRow kind="stop" sharing={sharing} now={now} />}
      </View>
    )
  }

  // Sharing from another device counts as much as from this one, so the row can offer a stop for
  // either. The phase may still be undefined here.
  const sharingRow = liveMapSharingRow(phase, sharing.isOn || sharing.isSeenElsewhere)
  // Without this return an empty sheet would still show its padding and upper border.
  if (liveMapSheetEmpty(sharingRow, rows.length)) return null
  // The others on the map decide whether there are chips, but the chips are made from the rows.
  // With 4 rows and 1 person on the map there are 4 chips; with nobody on the map, a heading that
  // counts the 4 takes their place. The question for the chat is also offered while the phase is
  // unknown, and goes away once the meeting is over.
  return (
    <View style={styles.sheet}>
      <SharingRow kind={sharingRow} sharing={sharing} now={now} />
      {others.length > 0 ? (
        <SideScroll style={styles.chips}>
          {rows.map(row => (
            <WhereaboutsChip
              key={row.person.id}
              row={row}
              isSelected={row.person.id === selectedId}
              onPress={() => onSelect(row.person.id)}
            />
          ))}
        </SideScroll>
      ) : (
        <>
          {rows.length > 0 && (
            <Text role="heading" level={2} style={styles.heading}>
              {notSharingText(rows.length)}
            </Text>
          )}
          {phase !== 'after' && (
            <SecondaryAction
              label="Спросить в чате: кто уже едет?"
              loading={actions.busy === 'ask'}
              onPress={actions.askWhoIsComing}
            />
          )}
        </>
      )}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  sheet: {
    gap: 12,
    paddingVertical: 14,
    paddingHorizontal: 20,
    borderTopWidth: SHAPE.borderWidth,
    borderColor: theme.line,
  },
  problem: TEXT.paragraph(theme),
  chips: { gap: 8 },
  heading: TEXT.sectionTitle(theme),
}))
