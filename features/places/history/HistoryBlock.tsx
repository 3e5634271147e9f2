/** Who has been at the place, their reviews, and the user's own. */
import { router } from 'expo-router'
import { useState } from 'react'
import { View } from 'react-native'

import { useBusy } from '@/lib/async/useBusy'
import { CHECK_CONNECTION } from '@/lib/client/problems'
import { REVIEW_MAX, saveReview, statsLine, voteReview } from '@/lib/places/history'
import type { PlaceHistory, PlaceReview } from '@/lib/records'
import { Button } from '@/ui/buttons/Button'
import { Section } from '@/ui/cards/Section'
import { PersonLine } from '@/ui/faces/PersonLine'
import { TextField } from '@/ui/fields/TextField'
import { Pill } from '@/ui/pills/Pill'
import { useFormBack } from '@/ui/screen/useFormBack'
import { Spoken } from '@/ui/states/Spoken'
import { Text } from '@/ui/Text'
import { outlinedCard, TEXT, themedStyles } from '@/ui/theme'
import { notify } from '@/ui/toast/toast'

interface Props {
  placeId: string
  history: PlaceHistory
}

/**
 * The loaded history comes in whole, and nothing here keeps a copy: counts and votes change on
 * screen when the parent passes new ones.
 */
export function HistoryBlock({ placeId, history: { stats, reviews, canReview } }: Props) {
  const styles = useStyles()
  // With no visits and no reviews the whole section is left out, the form included, even if
  // canReview is true. One review and zero visits still show the section, just without the line of
  // stats.
  if (!stats.visits && reviews.length === 0) return null
  return (
    <Section title="Здесь бывали">
      {stats.visits > 0 && <Text style={styles.stats}>{statsLine(stats)}</Text>}
      {reviews.map(review => (
        <Review key={review.id} review={review} />
      ))}
      {canReview && <ReviewForm placeId={placeId} />}
    </Section>
  )
}

/**
 * One's own review has no pills at all, so it can be neither voted on nor reported from here.
 */
function Review({ review }: { review: PlaceReview }) {
  const styles = useStyles()
  const { id, author, text, mine, myVote, up, down } = review
  // Pressing the vote already given takes it back. With myVote 1, a press on 👍 sends 0 and a press
  // on 👎 sends -1. Math.sign reduces the stored vote to its direction, so a value such as 2 still
  // matches 1. The result isn't awaited, and the numbers on the pills come from the review itself.
  const vote = (value: 1 | -1) => void voteReview(id, Math.sign(myVote) === value ? 0 : value)
  return (
    <View style={styles.review}>
      <PersonLine person={author} size={32} style={styles.author} />
      <Text style={styles.text}>{text}</Text>
      {!mine && (
        <View style={styles.pills}>
          <Pill
            size="sm"
            label={`👍 ${up}`}
            spoken="Полезный отзыв"
            accessibilityHint={`${up}`}
            selected={myVote > 0}
            onPress={() => vote(1)}
          />
          <Pill
            size="sm"
            label={`👎 ${down}`}
            spoken="Бесполезный отзыв"
            accessibilityHint={`${down}`}
            selected={myVote < 0}
            onPress={() => vote(-1)}
          />
          <Pill
            size="sm"
            label="Пожаловаться"
            spoken={`Пожаловаться на отзыв, автор ${author.name}`}
            onPress={() => router.push({ pathname: '/report', params: { reviewId: id } })}
          />
        </View>
      )}
    </View>
  )
}

/**
 * The text lives only in this component until it is sent, so useFormBack is told what is typed and
 * whether it is on its way.
 */
function ReviewForm({ placeId }: Omit<Props, 'history'>) {
  const styles = useStyles()
  const [text, setText] = useState('')
  const [saving, whileSaving] = useBusy()
  // Shown only while no save is running. During a second save the message goes away and then comes
  // back, so it is a new change on screen each time.
  const [wasSaved, setWasSaved] = useState(false)
  useFormBack({ typed: text, isSent: saving })

  // `text` here is the value at the moment of the press, and it doesn't change while the save is
  // awaited. The updater at the end compares it with the current value: if «Уютно» was sent and
  // the field now reads «Уютно, но шумно», the longer text stays.
  const save = async () => {
    // Spaces alone count as nothing typed, and the press is ignored without a message.
    if (!text.trim()) return
    // The review is sent trimmed, while the comparison after it uses the untrimmed text, as that
    // is what the field holds.
    const isSaved = await whileSaving(() => saveReview(placeId, text.trim()))
    setWasSaved(isSaved)
    // wasSaved is set before this return, so a failure also takes down the message of an earlier
    // success. The typed text stays for another try.
    if (!isSaved) return notify('Не удалось сохранить отзыв', CHECK_CONNECTION)
    // What was typed meanwhile has not been sent.
    setText(typed => (typed === text ? '' : typed))
  }

  return (
    <>
      <TextField
        multiline
        accessibilityLabel="Ваш отзыв"
        placeholder="Как вам здесь?"
        maxLength={REVIEW_MAX}
        value={text}
        onChangeText={setText}
        style={styles.input}
      />
      <Button variant="secondary" label={saving ? 'Сохраняем…' : 'Оставить отзыв'} onPress={save} />
      <Spoken>{wasSaved && !saving && 'Отзыв сохранён'}</Spoken>
    </>
  )
}

const useStyles = themedStyles(theme => ({
  stats: TEXT.note(theme),
  review: { ...outlinedCard(theme), gap: 8, padding: 16 },
  author: { paddingVertical: 0 },
  text: TEXT.body(theme),
  pills: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  input: { minHeight: 60 },
}))
