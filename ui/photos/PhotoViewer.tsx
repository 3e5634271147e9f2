/** A set of photos full screen over the current one: swiped sideways, zoomed, shared and saved to the device. */
import { memo, useEffect, useEffectEvent, useRef, useState } from 'react'
import {
  FlatList,
  Modal,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  Platform,
  Text as PlatformText,
  type TextStyle,
  type ViewStyle,
  StyleSheet,
  useWindowDimensions,
  View,
} from 'react-native'
import { GestureHandlerRootView } from 'react-native-gesture-handler'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { useOnLeave } from '@/lib/async/focus'
import { useBusy } from '@/lib/async/useBusy'
import { shareText } from '@/lib/device/sharing/shareText'
import { signMedia } from '@/lib/storage/mediaCache'

import { Pressable, type PressableProps } from '../Pressable'
import { CTA, DIMMED, Fonts, SHAPE, Type } from '../theme'
import { PageArrows } from './PageArrows'
import { savePhoto } from './savePhoto'
import { ZoomablePhoto } from './ZoomablePhoto'

/**
 * Cuts the row of dots, not the set: 15 photos give 12 dots, while the counter still says 15.
 */
const MOST_DOTS = 12

interface PhotoViewerProps {
  visible: boolean
  /** The photo to open at, and the only one when `urls` holds none. */
  publicUrl?: string | null
  urls?: string[]
  onClose: () => void
}

/**
 * The modal stays in the tree and is switched by `visible`, so that it can fade out. Its content
 * is memoized to ignore every render with `visible` off, and thus keeps the last photos during the
 * fade even when the caller has already cleared them.
 */
export function PhotoViewer(props: PhotoViewerProps) {
  useOnLeave(props.onClose, props.visible)
  return (
    <Modal
      visible={props.visible}
      aria-label="Просмотр фото"
      transparent
      animationType="fade"
      supportedOrientations={['portrait', 'landscape']}
      statusBarTranslucent
      navigationBarTranslucent
      onRequestClose={props.onClose}
    >
      <GestureHandlerRootView style={styles.layer}>
        <OpenPhotos {...props} />
      </GestureHandlerRootView>
    </Modal>
  )
}

/** Whoever closes the viewer forgets the photo at once: it stays in place here while the layer fades out. */
const OpenPhotos = memo(
  function OpenPhotos({ publicUrl, urls = [], onClose }: PhotoViewerProps) {
    // Blanks go before the start is looked up, so the index fits the list that is drawn: of a
    // blank, A and B, opening at B gives 1, not 2.
    const given = urls.filter(Boolean)
    const photos = given.length === 0 && publicUrl ? [publicUrl] : given
    // An address that isn't in the list gives -1, which becomes the first page.
    const start = Math.max(0, photos.indexOf(publicUrl ?? ''))
    // The start is read only on mount, by the page state and by the list's initial index. The key
    // mounts the viewer anew when it changes.
    return <Photos key={start} photos={photos} start={start} onClose={onClose} />
  },
  (_, next) => !next.visible,
)

/**
 * The list's scroll offset leads and `page` follows it: swipes and arrows both move the list, and
 * `showPage` then reads the page from where it stands. The counter, the dots, sharing and saving
 * go by that page.
 */
function Photos({ photos, start, onClose }: { photos: string[]; start: number; onClose: () => void }) {
  const { width, height } = useWindowDimensions()
  const insets = useSafeAreaInsets()
  const list = useRef<FlatList<string>>(null)
  const [page, setPage] = useState(start)
  // Set by the photos through `onZoomChange`. While false, the list doesn't scroll and the
  // browser's arrows are gone, so a zoomed photo can't be paged away.
  const [mayPage, setMayPage] = useState(true)
  const [isSaving, whileSaving] = useBusy()
  // Undefined when the set is empty, so `share` and `save` both check it.
  const photo = photos[page]

  // A turned phone has pages of another width, and a pinch may have pushed the page aside.
  const alignPage = useEffectEvent(() => list.current?.scrollToOffset({ offset: page * width, animated: false }))
  // `page` is left out of the dependencies on purpose: in browsers it changes halfway through a
  // swipe, and aligning then would make the list jump under the finger.
  useEffect(() => alignPage(), [width, mayPage])

  // Rounds to the nearest page: at a width of 390, an offset of 190 is still page 0 and 200 is
  // page 1.
  const showPage = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) =>
    setPage(Math.round(nativeEvent.contentOffset.x / width))

  // Doesn't set the page itself; the scroll it starts reports back through `showPage`.
  const turnTo = (next: number) => list.current?.scrollToOffset({ offset: next * width })

  // What is shared is the link that `signMedia` returns, not the address in the list. Without a
  // link nothing happens, and a rejected share is dropped silently.
  const share = async () => {
    const link = photo && (await signMedia(photo))
    if (link) await shareText(link).catch(() => {})
  }

  // The photo is the one on the page at the moment of the press; swiping on while it is saved
  // doesn't change it. The button isn't disabled meanwhile, so `whileSaving` is what has to hold
  // back a second press.
  const save = async () => {
    if (!photo) return
    await whileSaving(() => savePhoto(photo))
  }

  // The controls come after the list to lie above it, and their `box-none` containers let touches
  // between the buttons through to the photo. Each page is exactly as wide as the window, which
  // `getItemLayout`, paging and `showPage` all rely on: at 390, page 12 starts at 4680, and the
  // list can open there without measuring the pages before it. Keys hold the index because an
  // address may occur twice.
  return (
    <>
      <FlatList
        ref={list}
        // What scrolls must be within the keyboard's reach, and a photo holds nothing to focus.
        tabIndex={0}
        role="group"
        aria-label="Фотографии"
        style={styles.pager}
        data={photos}
        keyExtractor={(url, index) => `${index} ${url}`}
        renderItem={({ item }) => (
          <ZoomablePhoto url={item} width={width} height={height} onZoomChange={setMayPage} onClose={onClose} />
        )}
        getItemLayout={(_, index) => ({ index, length: width, offset: index * width })}
        initialScrollIndex={start}
        horizontal
        pagingEnabled
        scrollEnabled={mayPage}
        showsHorizontalScrollIndicator={false}
        onMomentumScrollEnd={showPage}
        // Browsers don't tell when a swipe has come to rest.
        onScroll={Platform.OS === 'web' ? showPage : undefined}
      />
      {Platform.OS === 'web' && mayPage && <PageArrows page={page} count={photos.length} onTurn={turnTo} />}
      <View style={[styles.top, { top: insets.top + 12 }]}>
        <Action label="Закрыть" hitSlop={8} onPress={onClose} style={styles.close} labelStyle={styles.closeLabel} />
        {photos.length > 1 && (
          <PlatformText aria-live="polite" style={styles.counter}>
            {page + 1} / {photos.length}
          </PlatformText>
        )}
        <Action label="Поделиться" hitSlop={8} onPress={share} style={styles.share} labelStyle={styles.shareLabel} />
      </View>
      <View style={[styles.foot, { bottom: Math.max(insets.bottom, 16) + 24 }]}>
        {photos.length > 1 && (
          <View style={styles.dots}>
            {photos.slice(0, MOST_DOTS).map((url, index) => (
              <View key={`${index} ${url}`} style={[styles.dot, index === page && styles.currentDot]} />
            ))}
          </View>
        )}
        <Action
          label={isSaving ? 'Сохраняем…' : 'Сохранить'}
          testID="photo-save"
          hitSlop={12}
          onPress={save}
          labelStyle={styles.saveLabel}
        />
      </View>
    </>
  )
}

interface ActionProps extends PressableProps {
  style?: ViewStyle
  labelStyle: TextStyle
}

/**
 * The label serves both as the button's `label` and as its visible text. A long one shrinks to
 * stay on one line.
 */
function Action({ label, style, labelStyle, ...pressable }: ActionProps) {
  // Later styles win: the caller's over the common ones, and the pressed look over both.
  return (
    <Pressable {...pressable} label={label} style={({ pressed }) => [styles.action, style, pressed && DIMMED]}>
      <PlatformText style={labelStyle} numberOfLines={1} adjustsFontSizeToFit>
        {label}
      </PlatformText>
    </Pressable>
  )
}

const WHITE = '#fff'

const styles = StyleSheet.create({
  layer: { flex: 1, backgroundColor: 'rgba(0,0,0,0.95)' },
  pager: { outlineOffset: -2 },
  top: {
    position: 'absolute',
    left: 20,
    right: 20,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    pointerEvents: 'box-none',
  },
  action: { flexShrink: 1, borderRadius: SHAPE.radiusPill, outlineColor: WHITE },
  close: { paddingVertical: 9, paddingHorizontal: 18, borderWidth: SHAPE.borderWidth, borderColor: WHITE },
  closeLabel: { fontFamily: Fonts.bold, fontSize: Type.body, color: WHITE },
  counter: { fontFamily: Fonts.black, fontSize: Type.bodyStrong, color: WHITE },
  share: { paddingVertical: 11, paddingHorizontal: 18, backgroundColor: CTA },
  shareLabel: { fontFamily: Fonts.bold, fontSize: Type.body, color: '#101010' },
  foot: { position: 'absolute', left: 0, right: 0, alignItems: 'center', gap: 16, pointerEvents: 'box-none' },
  dots: { flexDirection: 'row', gap: 8, pointerEvents: 'none' },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: 'rgba(255,255,255,0.4)' },
  currentDot: { backgroundColor: WHITE },
  saveLabel: { fontFamily: Fonts.bold, fontSize: Type.bodyStrong, color: WHITE },
})
