/** The cover of a list or a community in its editor: picked in the gallery, uploaded at once. */
import { StyleSheet, View } from 'react-native'

import { CHECK_CONNECTION } from '@/lib/client/problems'

import { Icon } from '../../icons/Icon'
import { Pressable } from '../../Pressable'
import { Spinner } from '../../states/Spinner'
import { PhotoCount } from '../../states/Spoken'
import { Text } from '../../Text'
import { DIMMED, outlinedCard, TEXT, themedStyles, useTheme } from '../../theme'
import { notify } from '../../toast/toast'
import { RemoteImage } from '../RemoteImage'
import { pickFromGallery } from './pickFromGallery'
import { useUpload } from './useUploads'

/**
 * Serves both a picker that rejects and an upload that fails, so the user reads the same words for
 * either.
 */
const tellOfFailure = () => notify('Обложка не загрузилась', CHECK_CONNECTION)

/** A save awaits its `whenUploaded`. */
export function useCover(initial?: string | null) {
  const upload = useUpload('activity', { initial, onFailure: tellOfFailure })
  // Only the first address is used, and an empty pick leaves the present cover as it is. The
  // second argument of `then` answers for the picker alone; the upload reports through
  // `onFailure`.
  const pick = () =>
    pickFromGallery({ quality: 1 }).then(([uri]) => (uri ? upload.replace(uri) : undefined), tellOfFailure)
  // The editor and the field share this one object: the field reads `url`, `uploading` and `pick`,
  // a save uses `whenUploaded`.
  return { ...upload, pick }
}

interface Props {
  /**
   * The hook runs in the editor, not in the field, so the field holds no upload state of its own.
   */
  cover: ReturnType<typeof useCover>
  /** Stands in the empty box. */
  hint?: string
}

/**
 * Uploading is checked before `url`, so the spinner also covers a box that already has a link, and
 * the box can't be pressed until the upload ends.
 */
export function CoverField({ cover: { url, uploading, pick }, hint }: Props) {
  const styles = useStyles()
  const { ink } = useTheme()
  // Drawn both in the empty box and as the fallback of the remote image.
  const camera = <Icon name="camera" size={26} color={ink} />
  return (
    <View style={styles.field}>
      <Text style={styles.label}>Обложка</Text>
      <Pressable
        label={url ? 'Сменить обложку' : 'Добавить обложку'}
        disabled={uploading}
        // Not awaited: some browsers never tell that their picker was closed.
        onPress={() => void pick()}
        style={({ pressed }) => [styles.box, pressed && DIMMED]}
      >
        {uploading ? (
          <Spinner tone="ink" />
        ) : url ? (
          <RemoteImage
            publicUrl={url}
            style={StyleSheet.absoluteFill}
            fallback={<View style={styles.loading}>{camera}</View>}
          />
        ) : (
          <>
            {camera}
            {!!hint && <Text style={styles.hint}>{hint}</Text>}
          </>
        )}
      </Pressable>
      <PhotoCount of={[url]} uploading={uploading} />
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  field: { gap: 8 },
  label: TEXT.strong(theme),
  box: {
    ...outlinedCard(theme),
    height: 140,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    overflow: 'hidden',
  },
  loading: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  hint: TEXT.hint(theme),
}))
