/*
 * Takes the text of a comment and hands it to `onSubmit`, showing above the field which comment is
 * being answered. The draft lives here, while the answered comment belongs to the parent: it comes
 * in as a prop, and cancelling only asks the parent to clear it. The field is emptied only after
 * `onSubmit` resolves, so a failed send keeps the words.
 */
import { useEffect, useRef, useState } from 'react'
import type { TextInput } from 'react-native'

import { useBusy } from '@/lib/async/useBusy'
import { notifyFailure } from '@/lib/client/problems'
import type { PostComment } from '@/lib/records'
import { Icon } from '@/ui/icons/Icon'
import { ComposerBar, ComposerField, ComposerRow, SendButton } from '@/ui/messages/ComposerRow'
import { useFormBack } from '@/ui/screen/useFormBack'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles, useTheme } from '@/ui/theme'

import { ComposerFoot } from '../composer/ComposerFoot'
import { unsentText } from '../composer/unsentText'

const TEXT_MAX = 2000

interface Props {
  /** Draws nothing, but keeps the draft. */
  hidden: boolean
  /**
   * Without it the text goes out as a comment of its own and the bar isn't drawn.
   */
  answered?: PostComment
  onStopAnswering: (comment: PostComment) => void
  onSubmit: (text: string) => Promise<unknown>
}

export function CommentComposer({ hidden, answered, onStopAnswering, onSubmit }: Props) {
  const styles = useStyles()
  const { ink } = useTheme()
  const input = useRef<TextInput>(null)
  const [text, setText] = useState('')
  const [sending, whileSending] = useBusy()
  useFormBack({ typed: text, isSent: sending })

  // Choosing a comment to answer puts the cursor in the field, and so does switching to another
  // one. Clearing the choice leaves the focus where it is.
  useEffect(() => {
    if (answered) input.current?.focus()
  }, [answered])

  // What was typed during the send survives. If "Hi " is sent, it goes out as "Hi", and a field
  // that reads "Hi there" by then keeps "there". The comparison uses the untrimmed `text`, because
  // that is what the field began with.
  const send = () =>
    whileSending(() =>
      onSubmit(text.trim()).then(
        () => setText(typed => unsentText(typed, text)),
        error => notifyFailure('Не отправилось', error),
      ),
    )

  // This has to stay below the hooks: React needs the same ones on each render, and they are what
  // holds the draft while nothing is drawn.
  if (hidden) return null
  return (
    <ComposerFoot>
      {answered && (
        <ComposerBar
          left={<Icon name="reply" size={18} color={ink} />}
          cancel="Отменить ответ"
          onCancel={() => onStopAnswering(answered)}
        >
          <Text numberOfLines={1} style={styles.answered}>{`${answered.author.name}: ${answered.text}`}</Text>
        </ComposerBar>
      )}
      <ComposerRow>
        <ComposerField
          ref={input}
          placeholder="Ответить"
          maxHeight={120}
          maxLength={TEXT_MAX}
          value={text}
          onChangeText={setText}
        />
        <SendButton label="Отправить комментарий" disabled={!text.trim() || sending} onPress={send} />
      </ComposerRow>
    </ComposerFoot>
  )
}

const useStyles = themedStyles(theme => ({
  answered: TEXT.hint(theme),
}))
