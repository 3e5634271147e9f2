/** What is meant for the people inside: the secret, the private place, and where a request stands. */
import { ScrollView } from 'react-native'

import { type ActivityView, nounsOf } from '@/lib/activities/rules'
import type { Activity, ActivityUserPlace } from '@/lib/records'
import { RemoteImage } from '@/ui/photos/RemoteImage'
import { SHAPE, themedStyles } from '@/ui/theme'

import { NoteCard, NoteText } from './NoteCard'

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
  if (!secretLocked) return null
  return (
    <NoteCard icon="lock" title={title} locked>
      <NoteText>
        Организатор оставил здесь то, что нужно знать при входе. Появится, когда вас пригласят или одобрят заявку.
      </NoteText>
    </NoteCard>
  )
}

export function PrivatePlaceCard({ place }: { place: ActivityUserPlace }) {
  const styles = useStyles()
  const { name, canSee, address, entrance, floor, apartment, intercom, description, photos = [] } = place
  if (!canSee) {
    return (
      <NoteCard icon="lock" title={name} locked>
        <NoteText>Адрес, этаж и домофон появятся здесь, когда организатор пригласит вас или одобрит заявку.</NoteText>
      </NoteCard>
    )
  }
  const details = [
    address,
    entrance && `Подъезд: ${entrance}`,
    floor && `Этаж: ${floor}`,
    apartment && `Квартира: ${apartment}`,
    intercom && `Домофон: ${intercom}`,
    description,
  ]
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
