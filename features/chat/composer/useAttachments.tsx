/** What the paperclip offers: photos and polls. Neither waits in the outbox; they show once the service has them. */
import { useState } from 'react'

import { type ChatCalls, postPoll } from '@/lib/chats/api'
import { notifyFailure, notifyRefusal } from '@/lib/client/problems'
import type { PollWrite } from '@/lib/records'
import { mayReadGallery, pickFromGallery } from '@/ui/photos/picking/pickFromGallery'
import { usePhotoSheet } from '@/ui/photos/picking/usePhotoSheet'
import { notify } from '@/ui/toast/toast'

import type { Conversation } from '../conversation/createConversation'
import { PollComposer } from '../polls/PollComposer'
import { sendPhotos } from './sendPhotos'

const MOST_PHOTOS = 10

async function openGallery(): Promise<string[]> {
  if (await mayReadGallery()) return pickFromGallery()
  notify('Нет доступа к галерее', 'Разрешите его в настройках или выберите файл.')
  return []
}

/** `sheets` belongs into the screen's tree. */
export function useAttachments(conversation: Conversation, calls: ChatCalls, showNewest: () => void) {
  const [isSendingPhoto, setIsSendingPhoto] = useState(false)
  /** Another one each time that the form is opened. */
  const [pollForm, setPollForm] = useState<symbol>()
  const [unsentCaption, setUnsentCaption] = useState<string>()

  const photos = usePhotoSheet({
    limit: MOST_PHOTOS,
    withCaption: true,
    unsentCaption,
    openGallery,
    onPoll: () => setPollForm(Symbol('poll')),
    onPicked: async (uris, { source, caption }) => {
      setIsSendingPhoto(true)
      // As for a text: at its end, a slow upload would tear away whoever reads further up by then.
      showNewest()
      const { sentCount, error } = await sendPhotos(calls, uris, caption)
      if (!source) setUnsentCaption(sentCount === 0 ? caption : undefined)
      if (error && sentCount === 0) notifyRefusal('Не получилось отправить фото', error, 'Попробуйте ещё раз.')
      else if (error) notify('Отправились не все снимки', 'Проверьте переписку и повторите остальные.')
      await conversation.load()
      setIsSendingPhoto(false)
    },
  })

  const createPoll = (poll: PollWrite) =>
    postPoll(conversation.match, poll).then(
      () => {
        // On a slow line the next poll may be in the making.
        setPollForm(current => (current === pollForm ? undefined : current))
        void conversation.load().then(showNewest)
      },
      error => notifyFailure('Не получилось создать голосование', error),
    )

  const sheets = (
    <>
      {photos.sheet}
      <PollComposer visible={!!pollForm} onClose={() => setPollForm(undefined)} onCreate={createPoll} />
    </>
  )
  return { open: photos.open, isSendingPhoto, sheets }
}
