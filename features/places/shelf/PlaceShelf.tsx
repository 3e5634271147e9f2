/** The user's own marks on a place: the lists that hold it, having been there, and its interests. */
import { useState } from 'react'
import { View } from 'react-native'

import { changeAtOnce } from '@/lib/async/changeAtOnce'
import { type Loaded, useLoad } from '@/lib/async/useLoad'
import { listsForPlace, setVisited } from '@/lib/places/lists'
import type { PlaceInterest, PlacePoint } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { Section } from '@/ui/cards/Section'
import { FailedRow } from '@/ui/states/FailedRow'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'
import { notify } from '@/ui/toast/toast'

import { MarkPill } from '../shared/MarkPill'
import { InterestsPanel } from './InterestsPanel'
import { ListsPanel } from './ListsPanel'

interface Props {
  /**
   * Also the key of the marks: another id makes them load again.
   */
  placeId: string
  /** Nothing can be marked without it. */
  known: PlacePoint | null
  interests: Loaded<PlaceInterest[]>
}

/**
 * While known is null the pills are disabled and neither panel is drawn, even if its flag is set.
 * Marks and interests load separately and fail separately, each with its own retry row, so a
 * failure of the marks closes off the lists but not the interests.
 */
export function PlaceShelf({ placeId, known, interests }: Props) {
  const styles = useStyles()
  // Two flags and not one choice, so both panels can be open together. Each panel closes itself
  // through onDone.
  const [listsOpen, setListsOpen] = useState(false)
  const [interestsOpen, setInterestsOpen] = useState(false)
  // The panel leads to where lists are made.
  const marks = useLoad(() => listsForPlace(placeId), [placeId], { onFocus: true, hears: ['place-lists'] })
  // Before the first answer visited is false without being known, which is why its pill also waits
  // for lists to be there.
  const { items: lists, visited = false } = marks.data ?? {}
  // Serves both the count on the pill and the line of names below. With five lists of which two
  // hold the place, the pill says "В списках · 2"; until the lists are read it is empty and the
  // pill offers to add.
  const holding = lists?.filter(({ contains }) => contains).map(({ name }) => name) ?? []

  const toggleVisited = () => {
    if (!known) return
    // The new value is shown before the service has agreed. Taking a mark off goes from true to
    // false on screen, then out as a request; when that is refused, the pill is selected again and
    // the notice appears. The record names the place, so marks on different places are kept apart.
    changeAtOnce({
      record: `visited:${placeId}`,
      from: visited,
      to: !visited,
      // Spreads what is shown, so the lists stay as they are while the mark changes.
      show: value => marks.amend(shown => ({ ...shown, visited: value })),
      send: () => setVisited(placeId, !visited, known),
    }).catch(() => notify('Отметка не сохранилась', 'Проверьте связь.'))
  }

  return (
    <Section title="Вы и это место">
      <View style={styles.pills}>
        <MarkPill
          icon="pin"
          label={holding.length > 0 ? `В списках · ${holding.length}` : 'В список'}
          aria-expanded={listsOpen}
          disabled={!known}
          onPress={() => setListsOpen(!listsOpen)}
        />
        <MarkPill
          // With a tick it would read as true already.
          icon={visited ? 'check' : 'box'}
          label="Был(а) здесь"
          filled={visited}
          aria-selected={visited}
          disabled={!known || !lists || !!marks.error}
          onPress={toggleVisited}
        />
        <MarkPill
          icon="plus"
          label="Отметить интерес"
          aria-expanded={interestsOpen}
          disabled={!known}
          onPress={() => setInterestsOpen(!interestsOpen)}
        />
      </View>
      {!!marks.error && <FailedRow onRetry={marks.reload} />}
      {!!interests.error && <FailedRow onRetry={interests.reload} />}
      {holding.length > 0 && (
        <Text numberOfLines={2} style={styles.holding}>
          {dotted(...holding)}
        </Text>
      )}
      {known && listsOpen && marks.state !== 'failed' && (
        <ListsPanel place={{ ...known, placeId }} lists={lists} onDone={() => setListsOpen(false)} />
      )}
      {known && interestsOpen && (
        <InterestsPanel place={{ ...known, placeId }} marks={interests.data} onDone={() => setInterestsOpen(false)} />
      )}
    </Section>
  )
}

const useStyles = themedStyles(theme => ({
  pills: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  holding: TEXT.note(theme),
}))
