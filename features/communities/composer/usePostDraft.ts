import { useRef, useState } from 'react'
import { Keyboard } from 'react-native'

import { useBusy } from '@/lib/async/useBusy'
import { useLatest } from '@/lib/async/useLatest'
import { CHECK_CONNECTION, notifyFailure } from '@/lib/client/problems'
import type { CommunityPost, CommunityPostWrite } from '@/lib/records'
import { useUploads } from '@/ui/photos/picking/useUploads'
import { useFormBack } from '@/ui/screen/useFormBack'
import { useStillOpen } from '@/ui/screen/useStillOpen'
import { notify } from '@/ui/toast/toast'

import { unsentText } from './unsentText'
import { useLinkPreview } from './useLinkPreview'

export interface EditedPost extends CommunityPost {
  /** The moment at which its edit was asked for. */
  askedAt: number
  save: (post: CommunityPostWrite) => Promise<CommunityPost>
}

export interface DraftOptions {
  /** The post that the draft begins as; a new one without it. */
  edited?: EditedPost
  /** Another draft has taken its place on the screen: this one is only kept. */
  hidden?: boolean
  onSubmit: (post: CommunityPostWrite, edited?: EditedPost) => Promise<void>
  onEditEnd: (edited: EditedPost) => void
}

/** A post while it is written: its text, photos and link preview, and sending it. */
export function usePostDraft({ edited, hidden, onSubmit, onEditEnd }: DraftOptions) {
  const isStillOpen = useStillOpen()
  const [text, setText] = useState(edited?.text ?? '')
  const [hidePreview, setHidePreview] = useState(edited?.hidePreview ?? false)
  const [sending, whileSending] = useBusy()
  const preview = useLinkPreview(text, edited?.linkPreview)
  const uploads = useUploads('activity', {
    initial: edited?.photoUrls,
    onFailure: () => notify('Снимки не загрузились', CHECK_CONNECTION),
  })
  const { isGivenUp } = useFormBack({ typed: { text, photos: uploads.photos }, isSent: sending && !uploads.uploading })
  const isCancelled = useRef(false)

  const clearAway = useLatest((sent: string) => {
    const isTypedOn = text !== sent
    if (!isTypedOn && !hidden && isStillOpen()) Keyboard.dismiss()
    // Words added to an edit belong to that post, which stays open for them.
    if (edited) return isTypedOn ? undefined : onEditEnd(edited)
    setText(unsentText(text, sent))
    setHidePreview(false)
    uploads.reset()
  })

  // The card can still be removed while the send waits for its photos.
  const submit = useLatest((sent: string, photoUrls: string[]) =>
    onSubmit({ text: sent.trim(), photoUrls, hidePreview }, edited),
  )

  async function deliver(): Promise<void> {
    const uploaded = await uploads.whenUploaded()
    if (!uploaded || isGivenUp() || isCancelled.current) return
    await submit(text, uploaded.urls)
    clearAway(text)
  }

  const send = () => whileSending(() => deliver().catch(error => notifyFailure('Не отправилось', error)))

  return {
    text,
    setText,
    uploads,
    preview: hidePreview ? null : preview,
    removePreview: () => setHidePreview(true),
    sending,
    send,
    cancelEdit() {
      isCancelled.current = true
      if (edited) onEditEnd(edited)
    },
  }
}
