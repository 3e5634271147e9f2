/*
 * Offers two buttons and, as soon as `useFartherMeetings` returns something, the meetings it
 * found. That one value decides whether the lower half is drawn, names the radius in its text and
 * fills the cards. With `onlyFarther` and nothing found, an empty column remains.
 */
import { useRouter } from 'expo-router'
import { View } from 'react-native'

import { ActivityCard } from '@/features/discovery/ActivityCard'
import { openActivity } from '@/lib/activities/openActivity'
import { distanceLabel } from '@/lib/activities/texts'
import type { Activity } from '@/lib/records'
import { hintActivityViewSource } from '@/lib/telemetry/analytics'
import { Button } from '@/ui/buttons/Button'
import { Text } from '@/ui/Text'
import { Fonts, TEXT, themedStyles, Type } from '@/ui/theme'

import { inviteOwn } from './inviteOwn'
import { useFartherMeetings } from './useFartherMeetings'

interface Props {
  hideDistance: boolean
  /** Leaves out the buttons. */
  onlyFarther?: boolean
}

/** Ways out of an empty feed: gather people oneself, or look at the meetings a little farther away. */
export function FeedEmptyActions({ hideDistance, onlyFarther = false }: Props) {
  const styles = useStyles()
  const router = useRouter()
  const farther = useFartherMeetings()
  // True when at least one card has a distance to show: one label among three is enough, while
  // three nulls leave the sentence out. Before there is a result it is undefined, which does no
  // harm because the text is not drawn then.
  const showsDistance = !hideDistance && farther?.activities.some(activity => distanceLabel(activity) !== null)

  const open = ({ id }: Activity) => {
    // Given before the navigation, so that the source is already known when the meeting opens.
    hintActivityViewSource('feed')
    openActivity({ id })
  }

  return (
    <View style={styles.column}>
      {!onlyFarther && (
        <View style={styles.buttons}>
          <Button label="Собрать встречу" onPress={() => router.push('/create')} />
          <Button variant="secondary" label="Позвать своих" onPress={inviteOwn} />
        </View>
      )}
      {farther && (
        <View>
          <Text role="heading" style={styles.title}>
            Чуть дальше
          </Text>
          <Text style={styles.hint}>
            В вашем радиусе пусто — вот ближайшие встречи до {farther.radiusKm} км.
            {showsDistance && ' Расстояние на карточке настоящее.'}
          </Text>
          {farther.activities.map(activity => (
            <ActivityCard key={activity.id} activity={activity} hideDistance={hideDistance} onPress={open} />
          ))}
        </View>
      )}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  column: { gap: 18, paddingTop: 16 },
  buttons: { gap: 12 },
  title: { fontFamily: Fonts.black, fontSize: Type.stateTitle, lineHeight: 28, color: theme.ink },
  hint: { ...TEXT.note(theme), marginTop: 4, marginBottom: 14, lineHeight: 19 },
}))
