/** The field of a conversation. What is typed lives here alone, so that a key press redraws nothing else. */
import { useEffect, useRef } from 'react'
import type { TextInput } from 'react-native'

import { useQuestionOnUnload } from '@/lib/device/window/pageHistory'
import type { Message } from '@/lib/records'
import { FieldTools } from '@/ui/fields/FieldTools'
import { AttachButton, ComposerField, ComposerRow, SendButton } from '@/ui/messages/ComposerRow'

import { keepDraft, useDraft } from './drafts'

interface Props {
  chatKey: string
  /** Its text stands in the field, and the draft waits behind it. */
  edited?: Message
  /** The field takes the focus for it. */
  justAnswered?: Message
  isSending: boolean
  isSendingPhoto: boolean
  onAttach: () => void
  onSend: (text: string) => void
  onSaveEdit: (text: string) => void
}

export function Composer(props: Props) {
  const { chatKey, edited, justAnswered, isSending, isSendingPhoto, onAttach, onSend, onSaveEdit } = props
  const input = useRef<TextInput>(null)
  const written = edited?.id ?? chatKey
  const text = useDraft(written) ?? edited?.text ?? ''
  const setText = (changed: string) => keepDraft(written, changed)
  const draft = useDraft(chatKey)

  useQuestionOnUnload(!!draft?.trim() || (!!edited && text !== edited.text))
  useEffect(() => {
    if (edited || justAnswered) input.current?.focus()
  }, [edited, justAnswered])

  const submit = () => {
    // The button goes with the text, and in a browser the focus would go with the button.
    input.current?.focus()
    keepDraft(written)
    if (edited) onSaveEdit(text.trim())
    else onSend(text)
  }

  return (
    <ComposerRow>
      <AttachButton
        label={isSendingPhoto ? 'Фото отправляется' : 'Прикрепить фото'}
        busy={isSendingPhoto}
        onPress={onAttach}
      />
      <ComposerField
        ref={input}
        aria-label="Сообщение"
        placeholder="Сообщение…"
        value={text}
        onChangeText={setText}
        tools={<FieldTools value={text} onChange={setText} prompt="Текст сообщения" clearable={false} />}
      />
      {text.trim() !== '' && (
        <SendButton
          // Behind an edit may wait a draft, which the second half of a double tap would send.
          key={edited?.id}
          label={edited ? 'Сохранить правку' : 'Отправить сообщение'}
          savesEdit={!!edited}
          disabled={isSending}
          onPress={submit}
        />
      )}
    </ComposerRow>
  )
}
