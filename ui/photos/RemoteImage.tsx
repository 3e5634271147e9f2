/**
 * One picture of the service or from elsewhere, drawn through the media cache. While there is nothing to draw it shows
 * a spinner or the caller's fallback; a failed load offers to try again, unless a fallback stands in for it.
 */
import { Image, type ImageContentFit } from 'expo-image'
import { type ReactNode, useEffect, useEffectEvent, useState } from 'react'
import { ActivityIndicator, Text as PlatformText, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native'

import { useLatest } from '@/lib/async/useLatest'
import { useRefetchOnResume } from '@/lib/client/network'
import { cachedMedia, discardMedia, mediaKey, peekMedia } from '@/lib/storage/mediaCache'

import { Pressable } from '../Pressable'
import { DIMMED, Fonts, TEXT, themedStyles, useTheme } from '../theme'

/** How long a picture may take to appear once we know where it lies. */
const STALL_MS = 12_000

interface RemoteImageProps {
  publicUrl?: string | null
  /** The picture's box: size, corners, border. */
  style?: StyleProp<ViewStyle>
  resizeMode?: ImageContentFit
  fallback?: ReactNode
  /** In pixels; the full picture when missing. */
  thumbWidth?: number
  /** Each time the picture has been drawn. */
  onLoad?: () => void
  /** Each time it has been given up. */
  onFail?: () => void
}

export function RemoteImage(props: RemoteImageProps) {
  // Another picture starts afresh, and a late answer for the last one finds nobody.
  return <Picture key={mediaKey(props.publicUrl ?? '', props.thumbWidth)} {...props} />
}

function Picture({ publicUrl, style, resizeMode = 'cover', fallback, thumbWidth, onLoad, onFail }: RemoteImageProps) {
  const theme = useTheme()
  const styles = useStyles()
  const [location, setLocation] = useState(() => peekMedia(publicUrl, thumbWidth))
  const [status, setStatus] = useState<'loading' | 'ready' | 'failed'>('loading')
  const [fetching, setFetching] = useState({ force: false, mayRefetch: true })

  const fetchAnew = (mayRefetch: boolean) => {
    setLocation(null)
    setStatus('loading')
    setFetching({ force: true, mayRefetch })
  }

  useEffect(() => {
    let outdated = false
    const settle = (found: string | null) => {
      if (outdated) return
      if (found) setLocation(found)
      else setStatus('failed')
    }
    cachedMedia(publicUrl, thumbWidth, fetching.force).then(settle, () => settle(null))
    return () => {
      outdated = true
    }
  }, [publicUrl, thumbWidth, fetching])

  useEffect(() => {
    if (!location || status !== 'loading') return
    const timer = setTimeout(() => (fetching.mayRefetch ? fetchAnew(false) : setStatus('failed')), STALL_MS)
    return () => clearTimeout(timer)
  }, [location, status, fetching])

  const retry = useLatest(() => fetchAnew(true))
  useRefetchOnResume(status === 'failed' ? retry : undefined)

  const reportFailure = useEffectEvent(() => onFail?.())
  useEffect(() => {
    if (status === 'failed') reportFailure()
  }, [status])

  if (!location || status === 'failed') {
    if (fallback) return fallback
    return (
      <View style={[styles.placeholder, style]}>
        {status === 'failed' ? (
          <Pressable
            label="Повторить загрузку"
            hitSlop={8}
            style={({ pressed }) => [styles.retry, pressed && DIMMED]}
            onPress={retry}
          >
            <PlatformText style={styles.retryLine} numberOfLines={2}>
              Не удалось загрузить · <PlatformText style={styles.retryWord}>Повторить</PlatformText>
            </PlatformText>
          </Pressable>
        ) : (
          <ActivityIndicator aria-hidden size="small" color={theme.muted} />
        )}
      </View>
    )
  }

  return (
    <View style={[styles.box, style]}>
      {fallback && status === 'loading' && <View style={upToOuterEdge(style)}>{fallback}</View>}
      <Image
        source={location}
        style={StyleSheet.absoluteFill}
        contentFit={resizeMode}
        // The words beside a picture say what it shows.
        accessibilityLabel=""
        // The files belong to the media cache, which is emptied at sign-out: no second copy on the disk.
        cachePolicy="memory"
        // Browsers put off what lies below the fold; such a picture would count as stalled.
        loading="eager"
        onLoad={() => {
          setStatus('ready')
          onLoad?.()
        }}
        onError={() => {
          void discardMedia(publicUrl, thumbWidth)
          setStatus('failed')
        }}
      />
    </View>
  )
}

/** Children lie inside the border. A fallback that brings the same border is put right under it, not within it. */
function upToOuterEdge(style: StyleProp<ViewStyle>): ViewStyle {
  const { borderWidth = 0 } = StyleSheet.flatten(style) ?? {}
  return { position: 'absolute', top: -borderWidth, right: -borderWidth, bottom: -borderWidth, left: -borderWidth }
}

const useStyles = themedStyles(theme => ({
  box: { overflow: 'hidden' },
  placeholder: {
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: theme.line,
    backgroundColor: theme.surface,
  },
  retry: { alignSelf: 'stretch', minHeight: 48, justifyContent: 'center', paddingHorizontal: 8 },
  retryLine: { ...TEXT.hint(theme), textAlign: 'center' },
  retryWord: { fontFamily: Fonts.bold, color: theme.ink, textDecorationLine: 'underline' },
}))
