/*
 * Lists the filled details of an own place under a note on who may see them. It leaves out
 * whatever is empty, and when nothing is filled at all it explains what could stand here. It draws
 * what it is given and checks no rights, so the caller decides who gets to see it.
 */
import { ScrollView, View } from 'react-native'

import type { MyPlace } from '@/lib/records'
import { Icon } from '@/ui/icons/Icon'
import { RemoteImage } from '@/ui/photos/RemoteImage'
import { Text } from '@/ui/Text'
import { outlinedCard, TEXT, themedStyles, useTheme } from '@/ui/theme'

import { ENTRY_DETAILS } from './placeForm'

/** What only the guests of a meeting will learn of an own place. */
export function GuestDetails({ place }: { place: MyPlace }) {
  const styles = useStyles()
  const { muted } = useTheme()
  // The default covers photos that are undefined, not null.
  const { address, description, photos = [] } = place
  // Keeps the order of `ENTRY_DETAILS` and drops empty values. The result serves both the lines
  // drawn and the check for emptiness, so the two can't disagree.
  const details = ENTRY_DETAILS.filter(({ key }) => place[key])
  // Must name everything drawn below: a new kind of detail left out here would appear together
  // with the text that says nothing is filled in.
  const isEmpty = !address && !description && details.length === 0 && photos.length === 0
  // The `!!` matters, since a bare empty string outside a `Text` is an error in React Native.
  // Photos are keyed by position, which holds even if one address occurs twice.
  return (
    <View style={styles.block}>
      <View style={styles.lock}>
        <Icon name="lock" size={16} color={muted} />
        <Text style={styles.muted}>Видно только гостям встречи</Text>
      </View>
      {!!address && <Text style={styles.address}>{address}</Text>}
      {details.map(({ key, label }) => (
        <Text key={key} style={styles.text}>
          <Text style={styles.label}>{label}:</Text> {place[key]}
        </Text>
      ))}
      {!!description && <Text style={styles.text}>{description}</Text>}
      {photos.length > 0 && (
        <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.photos}>
          {photos.map((url, index) => (
            <RemoteImage key={index} publicUrl={url} style={styles.photo} />
          ))}
        </ScrollView>
      )}
      {isEmpty && (
        <Text style={styles.label}>
          Пока ничего не заполнено. Адрес, этаж и домофон увидят приглашённые и те, кто идёт на встречу.
        </Text>
      )}
    </View>
  )
}

/**
 * `muted` may shrink, so a long line wraps beside the lock instead of running out of the row.
 */
const useStyles = themedStyles(theme => ({
  block: { gap: 8 },
  lock: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  muted: { ...TEXT.detail(theme), flexShrink: 1 },
  address: TEXT.title(theme),
  label: TEXT.lead(theme),
  text: TEXT.paragraph(theme),
  photos: { gap: 10, paddingTop: 4 },
  photo: { ...outlinedCard(theme), width: 120, height: 120 },
}))
