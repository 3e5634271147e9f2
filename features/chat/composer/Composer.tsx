/** The field of a conversation. What is typed lives here alone, so that a key press redraws nothing else. */
import { createContext, use, useEffect, useRef, useState } from 'react'
import type { TextInput } from 'react-native'

import { createStore, useStore } from '@/lib/async/store'
import type { Message } from '@/lib/records'
import { FieldTools } from '@/ui/fields/FieldTools'
import { AttachButton, ComposerField, ComposerRow, SendButton } from '@/ui/messages/ComposerRow'

/** Keeps the draft of the chat beside the list while a narrow window has no room for it. */
export const PaneDraft = createContext<ReturnType<typeof createStore<string>> | null>(null)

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
  /** `isWritingOn` tells later whether the draft has been taken up again meanwhile. */
  onSaveEdit: (text: string, isWritingOn: () => boolean) => void
}

export function Composer(props: Props) {
  const { hidden, edited, replyTarget, isSending, isSendingPhoto, onAttach, onSend, onSaveEdit } = props
  const input = useRef<TextInput>(null)
  const [ownDraft] = useState(() => createStore(''))
  const keptDraft = use(PaneDraft) ?? ownDraft
  const draft = useStore(keptDraft)
  const [edit, setEdit] = useState({ of: edited, text: '' })
  if (edit.of !== edited) setEdit({ of: edited, text: edited?.text ?? '' })

  useEffect(() => {
    if (edited || replyTarget) input.current?.focus()
  }, [edited, replyTarget])

  if (hidden) return null

  const text = edited ? edit.text : draft
  const setText = edited ? (changed: string) => setEdit({ of: edited, text: changed }) : keptDraft.set

  const submit = () => {
    // The button goes with the text, and in a browser the focus would go with the button.
    input.current?.focus()
    if (edited) return onSaveEdit(text.trim(), () => keptDraft.get() !== draft)
    onSend(text)
    keptDraft.set('')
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
