/** The field of a conversation. What is typed lives here alone, so that a key press redraws nothing else. */
import { useEffect, useRef, useState } from 'react'
import type { TextInput } from 'react-native'

import type { Message } from '@/lib/records'
import { FieldTools } from '@/ui/fields/FieldTools'
import { AttachButton, ComposerField, ComposerRow, SendButton } from '@/ui/messages/ComposerRow'

interface Props {
  /** Draws nothing, but keeps the draft. */
  hidden: boolean
  /** Its text stands in the field, and the draft waits behind it. */
  edited?: Message
  replyTarget?: Message
  isSending: boolean
  isSendingPhoto: boolean
  onAttach: () => void
  onSend: (text: string) => void
  onSaveEdit: (text: string) => void
}

export function Composer(props: Props) {
  const { hidden, edited, replyTarget, isSending, isSendingPhoto, onAttach, onSend, onSaveEdit } = props
  const input = useRef<TextInput>(null)
  const [draft, setDraft] = useState('')
  const [edit, setEdit] = useState({ of: edited, text: '' })
  if (edit.of !== edited) setEdit({ of: edited, text: edited?.text ?? '' })

  useEffect(() => {
    if (edited || replyTarget) input.current?.focus()
  }, [edited, replyTarget])

  if (hidden) return null

  const text = edited ? edit.text : draft
  const setText = edited ? (changed: string) => setEdit({ of: edited, text: changed }) : setDraft

  const submit = () => {
    // The button goes with the text, and in a browser the focus would go with the button.
    input.current?.focus()
    if (edited) return onSaveEdit(text.trim())
    onSend(text)
    setDraft('')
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
          label={edited ? 'Сохранить правку' : 'Отправить сообщение'}
          savesEdit={!!edited}
          disabled={isSending}
          onPress={submit}
        />
      )}
    </ComposerRow>
  )
}
