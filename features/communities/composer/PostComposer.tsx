/** Where a writer makes a post or changes one. What is typed lives here alone, so that a key press redraws no post. */
import { useEffect, useRef } from 'react'
import type { TextInput } from 'react-native'

import { Icon } from '@/ui/icons/Icon'
import { AttachButton, ComposerBar, ComposerField, ComposerRow, SendButton } from '@/ui/messages/ComposerRow'
import { pickFromGallery } from '@/ui/photos/picking/pickFromGallery'
import { usePhotoSheet } from '@/ui/photos/picking/usePhotoSheet'
import { PhotoCount } from '@/ui/states/Spoken'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles, useTheme } from '@/ui/theme'

import { ComposerFoot } from './ComposerFoot'
import { PhotoStrip } from './PhotoStrip'
import { type DraftOptions, usePostDraft } from './usePostDraft'

const TEXT_MAX = 4000
const PHOTOS_MAX = 10

/** It reads `edited` once: give it the post's id as its `key`. */
export function PostComposer(options: DraftOptions) {
  const { edited, hidden } = options
  const styles = useStyles()
  const { ink } = useTheme()
  const input = useRef<TextInput>(null)
  const { text, setText, uploads, preview, removePreview, sending, send, cancelEdit } = usePostDraft(options)

  // `autoFocus` comes too early: the closing menu hands the focus back to the post after it.
  useEffect(() => {
    if (edited) input.current?.focus()
  }, [edited])

  const attached = uploads.photos.filter(({ url }) => url)
  const limit = PHOTOS_MAX - attached.length
  const picker = usePhotoSheet({
    limit,
    quality: 1,
    openGallery: () => pickFromGallery({ limit, quality: 1 }).catch(() => []),
    onPicked: uris => void uploads.add(uris.slice(0, limit)),
  })

  if (hidden) return null
  return (
    <>
      <ComposerFoot>
        {edited && (
          <ComposerBar left={<Icon name="edit" size={18} color={ink} />} cancel="Отменить правку" onCancel={cancelEdit}>
            <Text style={styles.title}>Правка публикации</Text>
          </ComposerBar>
        )}
        {preview && (
          <ComposerBar
            left={<Icon name="link" size={18} color={ink} />}
            cancel="Убрать карточку ссылки"
            onCancel={removePreview}
          >
            <Text numberOfLines={1} style={styles.title}>
              {preview.siteName || 'Ссылка'}
            </Text>
            <Text numberOfLines={1} style={styles.detail}>
              {preview.title || preview.url}
            </Text>
          </ComposerBar>
        )}
        {attached.length > 0 && <PhotoStrip photos={attached} onRemove={uploads.remove} />}
        <PhotoCount of={uploads.urls} uploading={uploads.uploading} />
        <ComposerRow>
          {/* A photo attached during a send would be cleared away with the sent ones. */}
          <AttachButton
            label="Добавить фото"
            busy={uploads.uploading}
            disabled={limit <= 0 || sending}
            onPress={picker.open}
          />
          <ComposerField
            ref={input}
            placeholder="Написать в сообщество"
            maxLength={TEXT_MAX}
            value={text}
            onChangeText={setText}
          />
          <SendButton
            label={edited ? 'Сохранить публикацию' : 'Опубликовать'}
            savesEdit={!!edited}
            disabled={!text.trim() || sending}
            onPress={send}
          />
        </ComposerRow>
      </ComposerFoot>
      {picker.sheet}
    </>
  )
}

const useStyles = themedStyles(theme => ({
  title: TEXT.smallLabel(theme),
  detail: TEXT.hint(theme),
}))
