/*
 * Collects a remark about a post, sends it with reportNews and opens the chat thread that the
 * answer names. The text lives in this component and the running state in useJob, which also
 * passes errors to tellFailure. That function tells a request that did nothing from one that may
 * have arrived, so that the user doesn't send the same remark twice unawares.
 */
import { useRouter } from 'expo-router'
import { useState } from 'react'
import { ActivityIndicator } from 'react-native'

import { didNothing } from '@/lib/client/api'
import { notifyFailure } from '@/lib/client/problems'
import type { NewsItem } from '@/lib/records'
import { Button } from '@/ui/buttons/Button'
import { fieldBox, FramedInput, InputFrame } from '@/ui/fields/InputFrame'
import { useStillOpen } from '@/ui/screen/useStillOpen'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles, useTheme } from '@/ui/theme'
import { notify } from '@/ui/toast/toast'

import { reportNews } from '../api'
import { NewsSheet } from '../controls/NewsSheet'
import { useJob } from './useJob'

/**
 * Measured on the trimmed text: " ab " counts as 2 and leaves the button disabled.
 */
const MIN_LENGTH = 3
/**
 * Limits the raw input, spaces at the ends included.
 */
const MAX_LENGTH = 2000

/**
 * Names the chat in the hint and the toast, and goes along as the name parameter of the thread's
 * route, so all three agree.
 */
const EDITORS = 'Редактор новостей'

/** Each try that arrives is one more message to the editors. */
const tellFailure = (error: unknown): void =>
  didNothing(error)
    ? notifyFailure('Не удалось отправить', error)
    : notify('Замечание могло дойти', `Прежде чем отправлять ещё раз, загляните в чат «${EDITORS}».`)

interface Props {
  post: NewsItem
  visible: boolean
  onClose: () => void
}

/** Tells the editors of an inaccuracy and leads to the chat with them. Closing it keeps what was typed. */
export function NewsReportSheet({ post, visible, onClose }: Props) {
  const styles = useStyles()
  const { btnInk } = useTheme()
  const router = useRouter()
  const isStillOpen = useStillOpen()
  const [text, setText] = useState('')
  const [sending, run] = useJob(tellFailure)

  // The order matters: the text is cleared after the report has succeeded, so a failure leaves it
  // in the field for another try. The sheet closes before the chat opens, and a user who has left
  // the screen meanwhile is not pulled into the chat.
  const send = async () => {
    const { threadId } = await reportNews(post.id, text.trim())
    setText('')
    onClose()
    if (isStillOpen()) router.push({ pathname: '/thread/[id]', params: { id: threadId, name: EDITORS } })
  }

  return (
    <NewsSheet visible={visible} title="Неточность в материале" onClose={onClose}>
      <Text numberOfLines={2} style={styles.post}>
        {post.title}
      </Text>
      <InputFrame style={styles.box}>
        <FramedInput
          autoFocus
          multiline
          accessibilityLabel="Текст замечания"
          placeholder="Что неточно и как правильно?"
          maxLength={MAX_LENGTH}
          value={text}
          onChangeText={setText}
          style={styles.input}
        />
      </InputFrame>
      <Text style={styles.hint}>Ответ придёт в чат «{EDITORS}». Правку внесут, только если вы её подтвердите.</Text>
      <Button
        label={sending ? 'Отправляю' : 'Отправить'}
        left={sending && <ActivityIndicator aria-hidden color={btnInk} />}
        disabled={sending || text.trim().length < MIN_LENGTH}
        onPress={() => run(send)}
      />
    </NewsSheet>
  )
}

/**
 * The height comes after the spread of fieldBox to override one set there, so the box can grow
 * with the input between 84 and 192.
 */
const useStyles = themedStyles(theme => ({
  post: TEXT.detail(theme),
  box: { ...fieldBox(theme), flexShrink: 1, height: 'auto', paddingVertical: 12 },
  input: { minHeight: 84, maxHeight: 192, textAlignVertical: 'top' },
  hint: TEXT.hint(theme),
}))
