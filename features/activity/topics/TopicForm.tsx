/*
 * Gathers topics and sends them in one call. Typing changes the field's text, «Ещё тема» moves
 * that text to the staged list and empties the field, and submitting sends the staged topics plus
 * whatever still stands in the field. The form does not clear or close itself after sending: its
 * owner decides that, and unmounting is what discards the state.
 */
import { useState } from 'react'
import { View } from 'react-native'

import { TOPIC_MAX_LENGTH, topicPlaceholder, TOPICS_PER_PERSON } from '@/lib/activities/topics'
import type { ActivityType } from '@/lib/records'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { TextLink } from '@/ui/buttons/TextLink'
import { PaperCard } from '@/ui/cards/PaperCard'
import { TextField } from '@/ui/fields/TextField'
import { Icon } from '@/ui/icons/Icon'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles, useTheme } from '@/ui/theme'

interface Props {
  /** How many more topics this person may propose. */
  room: number
  activityType?: ActivityType
  busy: boolean
  /** The field takes the keyboard at once. */
  focused: boolean
  onSubmit: (texts: string[]) => Promise<void>
  onCancel: () => void
}

/** Collects one or several topics and proposes them together. */
export function TopicForm({ room, activityType, busy, focused, onSubmit, onCancel }: Props) {
  const styles = useStyles()
  const { muted } = useTheme()
  const [text, setText] = useState('')
  const [staged, setStaged] = useState<string[]>([])
  // Staged topics use up room: 3 with two staged leaves 1. The lower bound matters when room
  // shrinks afterwards: 1 with two staged gives 0, not -1.
  const roomLeft = Math.max(0, room - staged.length)
  // Without room the field is not drawn, so text left over in it counts as empty and is not sent
  // unseen. Text of spaces alone counts as empty too.
  const typed = roomLeft > 0 ? text.trim() : ''

  // Reached only through a button that needs typed text and more than one free place, so no blank
  // topic is staged and the field still has a place afterwards.
  const stage = () => {
    setStaged([...staged, typed])
    setText('')
  }
  const submit = async () => {
    // The typed topic goes last, so one staged and one typed are sent as two in the order they
    // were written. With neither, nothing is sent and the form stays as it is.
    const texts = typed ? [...staged, typed] : staged
    if (texts.length > 0) await onSubmit(texts)
  }

  return (
    <PaperCard>
      <Text style={styles.hint}>
        Коротко и по делу — список читают перед встречей. До {TOPICS_PER_PERSON} тем от человека.
      </Text>
      {staged.map((topic, index) => (
        // Two topics may read the same.
        <View key={index} style={styles.topic}>
          <Text numberOfLines={2} style={styles.text}>
            {topic}
          </Text>
          <Pressable
            // The second half of a double tap must not meet it again, with the next topic beside it.
            key={staged.length}
            label="Убрать тему"
            hitSlop={10}
            onPress={() => setStaged(staged.filter((_, place) => place !== index))}
          >
            <Icon name="close" size={18} color={muted} />
          </Pressable>
        </View>
      ))}
      {roomLeft > 0 ? (
        <TextField
          accessibilityLabel="Тема"
          placeholder={topicPlaceholder(activityType)}
          value={text}
          onChangeText={setText}
          maxLength={TOPIC_MAX_LENGTH}
          returnKeyType="done"
          multiline
          autoFocus={focused}
        />
      ) : (
        <Text style={styles.hint}>Больше {TOPICS_PER_PERSON} тем от одного человека не принимается.</Text>
      )}
      <View style={styles.actions}>
        {roomLeft > 1 && typed !== '' && <SecondaryAction share label="Ещё тема" onPress={stage} />}
        <PrimaryAction share label={busy ? 'Отправляем…' : 'Предложить'} disabled={busy} onPress={submit} />
      </View>
      <TextLink label="Отмена" onPress={onCancel} style={styles.cancel} />
    </PaperCard>
  )
}

const useStyles = themedStyles(theme => ({
  hint: { ...TEXT.meta(theme), lineHeight: 19 },
  topic: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  text: { ...TEXT.paragraph(theme), flex: 1 },
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: 10, marginTop: 4 },
  cancel: { alignSelf: 'center', marginTop: 4 },
}))
