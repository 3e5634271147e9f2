/** One page of the photo viewer: a photo that fills the screen, zoomed by pinch and double tap, moved while zoomed. */
import { useState } from 'react'
import { StyleSheet } from 'react-native'
import { Gesture, GestureDetector } from 'react-native-gesture-handler'
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated'
import { scheduleOnRN } from 'react-native-worklets'

import { RemoteImage } from './RemoteImage'

const MAX_SCALE = 4
const DOUBLE_TAP_SCALE = 2.5
/** A pinch may shrink the photo a little; it springs back when let go. */
const MIN_SCALE = 0.8
/** Up to here a photo counts as not zoomed. */
const REST_SCALE = 1.01
const TAP_MS = 300
/** A finger that travels further swipes, however quickly. The second tap of two may land a little aside. */
const TAP_REACH = 12
const DOUBLE_TAP_REACH = 32

interface ZoomablePhotoProps {
  url: string
  /** Of the page. */
  width: number
  height: number
  /** Whether the next photo may be swiped in. */
  onZoomChange: (mayPage: boolean) => void
  onClose: () => void
}

export function ZoomablePhoto({ url, width, height, onZoomChange, onClose }: ZoomablePhotoProps) {
  const [isZoomed, setIsZoomed] = useState(false)
  const [isBroken, setIsBroken] = useState(false)
  const scale = useSharedValue(1)
  const x = useSharedValue(0)
  const y = useSharedValue(0)
  // A pinch may begin during a pan, and a pan during a pinch: each remembers its own start.
  const startScale = useSharedValue(1)
  const startPlace = useSharedValue({ x: 0, y: 0 })

  const markZoomed = (zoomed: boolean) => {
    setIsZoomed(zoomed)
    onZoomChange(!zoomed)
  }

  const rest = () => {
    'worklet'
    scale.set(withTiming(1))
    x.set(withTiming(0))
    y.set(withTiming(0))
    scheduleOnRN(markZoomed, false)
  }

  const pinch = Gesture.Pinch()
    .withTestId('photo-pinch')
    .onStart(() => {
      startScale.set(scale.get())
    })
    .onUpdate(event => {
      scale.set(clamp(startScale.get() * event.scale, MIN_SCALE, MAX_SCALE))
    })
    .onEnd(() => {
      if (scale.get() <= REST_SCALE) rest()
      else scheduleOnRN(markZoomed, true)
    })

  const pan = Gesture.Pan()
    .withTestId('photo-pan')
    .enabled(isZoomed)
    .averageTouches(true)
    .onStart(() => {
      startPlace.set({ x: x.get(), y: y.get() })
    })
    .onUpdate(event => {
      // A photo that is pinched below its size has no room to move.
      const overhang = Math.max(0, scale.get() - 1) / 2
      x.set(clamp(startPlace.get().x + event.translationX, -overhang * width, overhang * width))
      y.set(clamp(startPlace.get().y + event.translationY, -overhang * height, overhang * height))
    })

  // A broken photo offers to load it again: that press must not be taken for a tap on the photo.
  const doubleTap = Gesture.Tap()
    .enabled(!isBroken)
    .numberOfTaps(2)
    .withTestId('photo-double-tap')
    .maxDistance(DOUBLE_TAP_REACH)
    .maxDuration(TAP_MS)
    .onEnd(() => {
      if (scale.get() > REST_SCALE) {
        rest()
        return
      }
      scale.set(withTiming(DOUBLE_TAP_SCALE))
      scheduleOnRN(markZoomed, true)
    })

  const singleTap = Gesture.Tap()
    .withTestId('photo-tap')
    .maxDistance(TAP_REACH)
    .enabled(!isBroken)
    .maxDuration(TAP_MS)
    .onEnd(() => {
      if (scale.get() <= REST_SCALE) scheduleOnRN(onClose)
    })

  const moved = useAnimatedStyle(() => ({
    transform: [{ translateX: x.get() }, { translateY: y.get() }, { scale: scale.get() }],
  }))

  return (
    <GestureDetector
      gesture={Gesture.Simultaneous(pinch, pan, Gesture.Exclusive(doubleTap, singleTap))}
      // Browsers: a swipe at rest is the list's.
      touchAction={isZoomed ? 'none' : 'pan-x'}
    >
      <Animated.View style={[styles.page, { width, height }]}>
        <Animated.View style={moved}>
          <RemoteImage
            publicUrl={url}
            resizeMode="contain"
            // A bright box would flash up in the dark before each photo; only the words of a failure need one.
            style={[{ width, height: height * 0.8 }, !isBroken && styles.bare]}
            onLoad={() => setIsBroken(false)}
            onFail={() => setIsBroken(true)}
          />
        </Animated.View>
      </Animated.View>
    </GestureDetector>
  )
}

function clamp(value: number, least: number, most: number): number {
  'worklet'
  return Math.min(Math.max(value, least), most)
}

const styles = StyleSheet.create({
  page: { alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
  bare: { borderWidth: 0, backgroundColor: 'transparent' },
})
