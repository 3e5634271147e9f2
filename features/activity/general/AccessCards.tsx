/** What is meant for the people inside: the secret, the private place, and where a request stands. */
import { ScrollView } from 'react-native'

import { type ActivityView, isJoined, nounsOf } from '@/lib/activities/rules'
import type { Activity } from '@/lib/records'
import { RemoteImage } from '@/ui/photos/RemoteImage'
import { SHAPE, themedStyles } from '@/ui/theme'

import { NoteCard, NoteText } from './NoteCard'

/** What is locked opens to nobody any more. */
const isClosed = ({ status }: Activity): boolean => status === 'completed' || status === 'cancelled'

/**
 * A known secret is shown whatever the status of the meeting. Without one, a locked card hints at
 * it, in words that depend on whether the viewer has joined.
 */
export function SecretCard({ activity }: { activity: Activity }) {
  const { type, secret, secretLocked } = activity
  const title = `Секрет ${nounsOf(type).genitive}`
  if (secret) {
    return (
      <NoteCard icon="lock" title={title}>
        <NoteText selectable>{secret}</NoteText>
      </NoteCard>
    )
  }
  // Has to come after the check for the secret: the other way round, guests would lose a secret
  // they can read as soon as the meeting is completed.
  if (!secretLocked || isClosed(activity)) return null
  return (
    <NoteCard icon="lock" title={title} locked>
      <NoteText>
        {isJoined(activity)
          ? 'Что нужно знать при входе, спросите у организатора в чате.'
          : 'Организатор оставил здесь то, что нужно знать при входе. Это видят участники.'}
      </NoteText>
    </NoteCard>
  )
}

/**
 * Shows the name of the place even to those who may not see the rest; the address and the other
 * details are drawn only with canSee.
 */
export function PrivatePlaceCard({ activity }: { activity: Activity }) {
  const styles = useStyles()
  const { userPlace } = activity
  if (!userPlace) return null
  // The default covers a place without photos, so that photos.length below does not fail.
  const { name, canSee, address, entrance, floor, apartment, intercom, description, photos = [] } = userPlace
  if (!canSee) {
    if (isClosed(activity)) return null
    return (
      <NoteCard icon="lock" title={name} locked>
        <NoteText>
          {isJoined(activity)
            ? 'Адрес, этаж и домофон спросите у организатора в чате.'
            : 'Адрес, этаж и домофон видят участники.'}
        </NoteText>
      </NoteCard>
    )
  }
  // An empty field stays in the list as a falsy slot: entrance '2' gives 'Подъезд: 2', a missing
  // one gives undefined and no bare caption.
  const details = [
    address,
    entrance && `Подъезд: ${entrance}`,
    floor && `Этаж: ${floor}`,
    apartment && `Квартира: ${apartment}`,
    intercom && `Домофон: ${intercom}`,
    description,
  ]
  // The index can serve as the key because the six slots never change places: the floor is 2 with
  // or without an entrance. `!!` turns an empty string into false, which React does not draw.
  return (
    <NoteCard icon="lock" title={name}>
      {details.map(
        (detail, index) =>
          !!detail && (
            <NoteText key={index} selectable>
              {detail}
            </NoteText>
          ),
      )}
      {photos.length > 0 && (
        <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.photos}>
          {photos.map(url => (
            <RemoteImage key={url} publicUrl={url} thumbWidth={330} style={styles.photo} />
          ))}
        </ScrollView>
      )}
    </NoteCard>
  )
}

/** Where the viewer's request to join stands. */
export function RequestCard({ activity, view }: { activity: Activity; view: ActivityView }) {
  // Waiting is looked at first, so it wins over a refusal; with neither of them there is no card.
  if (view.pending) {
    return (
      <NoteCard title="Заявка отправлена">
        <NoteText>
          Организатор ещё не ответил. Чат и расходы откроются после одобрения, а отозвать заявку можно кнопкой внизу.
        </NoteText>
      </NoteCard>
    )
  }
  if (!view.rejected) return null
  return (
    <NoteCard title="Заявка отклонена">
      <NoteText>{`Организатор не одобрил участие в этой ${nounsOf(activity.type).dative}.`}</NoteText>
    </NoteCard>
  )
}

/**
 * Photos are 110 wide, while the thumbnail is asked for at 330, three times that, to stay sharp on
 * dense screens.
 */
const useStyles = themedStyles(theme => ({
  photos: { gap: 8, paddingTop: 4 },
  photo: {
    width: 110,
    height: 110,
    borderRadius: SHAPE.radiusField,
    borderWidth: SHAPE.borderWidth,
    borderColor: theme.line,
  },
}))
