/** The sheet through which photos are added: the newest of the device's library at hand, and ways to all the others. */
import { useEffect, useRef, useState } from 'react'
import { useWindowDimensions } from 'react-native'

import { hasPhotoLibrary, type LibraryPhoto, readNewestPhotos } from '@/lib/device/pictures/photoLibrary'

import { Button } from '../../buttons/Button'
import { SheetLayer } from '../../sheets/SheetLayer'
import { SheetPanel } from '../../sheets/SheetPanel'
import { Spinner } from '../../states/Spinner'
import { Text } from '../../Text'
import { TEXT, themedStyles } from '../../theme'
import { PhotoCaptionRow } from './PhotoCaptionRow'
import { PhotoGrid } from './PhotoGrid'
import { PhotoSourceBar } from './PhotoSourceBar'

/** Gets a photo from elsewhere and tells whether it did; then the sheet closes. */
type PhotoSource = () => Promise<boolean>

interface PickerProps {
  onClose: () => void
  /** The most photos of one pick. With 1 a tap on a photo picks it at once. */
  limit?: number
  /** Gets the photos' local addresses, and the caption unless it is blank. */
  onPicked: (uris: string[], caption?: string) => void
  /** Several photos may carry a caption. */
  withCaption?: boolean
  /** Was written for photos that did not get away. */
  unsentCaption?: string
  onCamera: PhotoSource
  onGallery: PhotoSource
  onFiles: PhotoSource
  onPoll?: () => void
  /** Why the last source gave no photo. */
  problem?: string | null
}

export function PhotoPickerSheet({ visible, ...picker }: PickerProps & { visible: boolean }) {
  return (
    <SheetLayer visible={visible} label="Выбор фото" onClose={picker.onClose} animation="slide">
      <PhotoPicker {...picker} />
    </SheetLayer>
  )
}

const NEWEST_COUNT = 60

type Gallery = { state: 'checking' | 'absent' | 'denied' | 'failed' } | { state: 'ready'; photos: LibraryPhoto[] }

async function readGallery(): Promise<Gallery> {
  if (!hasPhotoLibrary) return { state: 'absent' }
  try {
    const photos = await readNewestPhotos(NEWEST_COUNT)
    return photos ? { state: 'ready', photos } : { state: 'denied' }
  } catch (error) {
    console.warn('[PhotoPickerSheet] не удалось прочитать галерею', error)
    return { state: 'failed' }
  }
}

/** Is made anew at each opening: nothing is chosen yet, and the library is read again. */
function PhotoPicker({
  onClose,
  limit = 1,
  onPicked,
  withCaption = false,
  unsentCaption = '',
  onCamera,
  onGallery,
  onFiles,
  onPoll,
  problem,
}: PickerProps) {
  const styles = useStyles()
  const { height: windowHeight } = useWindowDimensions()
  const [gallery, setGallery] = useState<Gallery>({ state: 'checking' })
  const [chosen, setChosen] = useState<string[]>([])
  const [caption, setCaption] = useState(unsentCaption)
  const busy = useRef(false)
  const picksSeveral = limit > 1

  useEffect(() => {
    let closed = false
    void readGallery().then(found => {
      if (!closed) setGallery(found)
    })
    return () => {
      closed = true
    }
  }, [])

  const pick = (uris: string[], words?: string) => {
    onPicked(uris, words)
    onClose()
  }

  const press = (uri: string) => {
    if (!picksSeveral) pick([uri])
    else if (chosen.includes(uri)) setChosen(chosen.filter(other => other !== uri))
    else if (chosen.length < limit) setChosen([...chosen, uri])
  }

  const runSource = (source: PhotoSource) => () => {
    if (busy.current) return
    busy.current = true
    void source()
      .then(gotPhoto => gotPhoto && onClose())
      .finally(() => {
        busy.current = false
      })
  }

  const openPoll =
    onPoll &&
    (() => {
      onClose()
      onPoll()
    })

  return (
    <SheetPanel handle={4} bottomSpace={inset => Math.max(inset, 10)} style={{ maxHeight: windowHeight * 0.86 }}>
      {gallery.state === 'checking' && <Spinner tone="ink" style={styles.spinner} />}
      {gallery.state === 'denied' && (
        <Text style={styles.note}>Нет доступа к галерее — снимите камерой или выберите готовый файл.</Text>
      )}
      {gallery.state === 'failed' && (
        <Text style={styles.note}>Не удалось прочитать галерею — снимите камерой или выберите готовый файл.</Text>
      )}
      {gallery.state === 'ready' && (
        <PhotoGrid
          photos={gallery.photos}
          chosen={picksSeveral ? chosen : undefined}
          onPress={press}
          onCamera={runSource(onCamera)}
        />
      )}
      {!!problem && (
        <Text role="alert" style={[styles.note, styles.problem]}>
          {problem}
        </Text>
      )}
      {chosen.length === 0 ? (
        <PhotoSourceBar
          showsPhotos={gallery.state === 'ready'}
          onCamera={runSource(onCamera)}
          onGallery={runSource(onGallery)}
          onFiles={runSource(onFiles)}
          onPoll={openPoll}
        />
      ) : withCaption ? (
        <PhotoCaptionRow
          count={chosen.length}
          caption={caption}
          onChangeCaption={setCaption}
          onSend={() => pick(chosen, caption.trim() || undefined)}
        />
      ) : (
        <Button label={`Отправить ${chosen.length}`} onPress={() => pick(chosen)} />
      )}
    </SheetPanel>
  )
}

const useStyles = themedStyles(theme => ({
  spinner: { height: 160 },
  note: { ...TEXT.note(theme), paddingVertical: 12 },
  problem: { color: theme.danger },
}))
