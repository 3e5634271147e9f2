/*
 * Heads the page with the category, the title, and one line of time and place, and sets the
 * window's title too. `now` comes from the caller, so the wording of the time follows the moment
 * that the rest of the page uses. A place that is still to be decided is shown as text, with a
 * link to the edit form for those who may set it.
 */
import { useRouter } from 'expo-router'
import { View } from 'react-native'

import { whenOf } from '@/lib/activities/phases'
import { categoryOf } from '@/lib/activities/rules'
import { usePageTitle } from '@/lib/device/window/pageTitle'
import type { Activity } from '@/lib/records'
import { poiHref } from '@/lib/text/links'
import { TextLink } from '@/ui/buttons/TextLink'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { outlinedPill, TEXT, themedStyles, UNDERLINED } from '@/ui/theme'

interface Props {
  /**
   * `canSetPlace` has an effect only while `placeTbd` is set. `plain` governs the place's link
   * alone, so a caller that wants no links at all must leave `canSetPlace` out as well.
   */
  activity: Activity
  /** The moment that the page speaks of. */
  now: number
  /** The viewer may say where it will be. */
  canSetPlace?: boolean
  /** To read only: the place leads nowhere. */
  plain?: boolean
}

/** What, when and where. */
export function PageHead({ activity, now, canSetPlace, plain }: Props) {
  const styles = useStyles()
  const router = useRouter()
  const { id, type, title, status, placeTbd } = activity
  usePageTitle(title)
  return (
    <View style={styles.head}>
      <View style={styles.category}>
        <Text style={styles.categoryLabel}>{categoryOf(type).label}</Text>
      </View>
      <Text role="heading" style={[styles.title, status === 'cancelled' && styles.cancelled]}>
        {title}
      </Text>
      <TimeAndPlace activity={activity} now={now} plain={plain} />
      {placeTbd && canSetPlace && (
        <TextLink
          testID="add-place"
          label="Добавить место"
          onPress={() => router.push({ pathname: '/create', params: { editId: id } })}
        />
      )}
    </View>
  )
}

/** One line, at whose end a settled place leads to its own page. */
function TimeAndPlace({ activity, now, plain }: Omit<Props, 'canSetPlace'>) {
  const styles = useStyles()
  const router = useRouter()
  const { place, placeTbd } = activity
  const when = whenOf(activity, now)

  // Three cases give plain text: the place is undecided, there is none, or the page is for reading
  // only. Without a place the separator goes too, and just the time remains. `!!place` keeps an
  // empty string from being rendered as a child.
  if (placeTbd || !place || plain) {
    return (
      <Text style={styles.fact}>
        {when}
        {!!place && ' · '}
        <Text testID={placeTbd ? 'place-tbd-text' : undefined}>{place}</Text>
      </Text>
    )
  }
  // From here on `place` is a settled, non-empty name. Time and link are separate items in a
  // wrapping row, so a long name can move to the next line and only the name reacts to a press.
  return (
    <View style={styles.line}>
      <Text style={styles.fact}>{when} · </Text>
      <Pressable
        role="link"
        label={place}
        hitSlop={8}
        onPress={() => router.push(poiHref(activity))}
        style={styles.place}
      >
        <Text style={[styles.fact, styles.underlined]}>{place}</Text>
      </Pressable>
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  head: { gap: 10 },
  category: { ...outlinedPill(theme), alignSelf: 'flex-start', paddingVertical: 4, paddingHorizontal: 12 },
  categoryLabel: TEXT.smallLabel(theme),
  title: { ...TEXT.headline(theme), lineHeight: 33 },
  cancelled: { textDecorationLine: 'line-through', color: theme.muted },
  line: { flexDirection: 'row', flexWrap: 'wrap' },
  fact: TEXT.paragraph(theme),
  place: { flexShrink: 1 },
  underlined: UNDERLINED,
}))
