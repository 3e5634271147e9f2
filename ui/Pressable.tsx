/**
 * The base of everything that can be pressed. It demands a spoken name, is a button unless told otherwise, ignores
 * presses while the last one is still at work and the second half of a double tap that began on another control, and
 * serves the keyboard in the browser.
 */
import { NavigationContext } from 'expo-router/react-navigation'
import { type ComponentProps, createContext, type ReactNode, use, useId, useLayoutEffect, useRef } from 'react'
import {
  type GestureResponderEvent,
  type Insets,
  Platform,
  Pressable as PlatformPressable,
  View,
  type ViewProps,
} from 'react-native'

import { dropClickOfRelease, isByKeyboard, pressOnKey } from '@/lib/device/taps/browserPress'
import { admitPress } from '@/lib/device/taps/secondTap'
import { keepFocus } from '@/lib/device/window/focus'

import { Text } from './Text'
import { themedStyles } from './theme'

type Replaced =
  'aria-label' | 'accessibilityLabel' | 'accessibilityRole' | 'accessibilityState' | 'onPress' | 'children'

export interface PressableProps extends Omit<ComponentProps<typeof PlatformPressable>, Replaced> {
  /** What a screen reader says. null lets it read all that is written on a row, which voice control then knows too. */
  label: string | null
  /** While a promise it returned is pending, further presses are ignored. */
  onPress?: (event: GestureResponderEvent) => unknown
  children?: ReactNode
}

/**
 * What a screen reader offers beside the press on everything inside a row. It asks only the element it stands on, never
 * the row around it.
 */
export const RowActions = createContext<Pick<ViewProps, 'accessibilityActions' | 'onAccessibilityAction'>>({})

const inBrowser = Platform.OS === 'web'

/** On iOS a screen reader that stands on something pressable doesn't reach what can be pressed inside it. */
export const HIDES_WHAT_IS_INSIDE = Platform.OS === 'ios'

export function Pressable({ label, role = 'button', onPress, style, children, ...props }: PressableProps) {
  const styles = useStyles()
  const rowActions = use(RowActions)
  const screen = use(NavigationContext)
  const busy = useRef(false)
  const wasInFront = useRef(false)
  const hintId = useId()
  const hint = inBrowser && props.accessibilityHint
  useLayoutEffect(() => {
    if (props.disabled) keepFocus()
  }, [props.disabled])

  const press = (event: GestureResponderEvent) => {
    const isInFront = screen?.isFocused() ?? true
    // On a phone the next screen takes a moment to come: a double tap would open it twice. But a sheet that has come
    // late lies over the next screen, and must close.
    if (wasInFront.current && !isInFront) return
    wasInFront.current = isInFront
    if (busy.current || !admitPress(event, busy)) return
    // A key can't be held down for a long press: where a press does nothing else, it does what that does.
    const act = onPress ?? (isByKeyboard(event) ? props.onLongPress : undefined)
    const work = act?.(event)
    if (!(work instanceof Promise)) return
    busy.current = true
    void work.finally(() => {
      busy.current = false
    })
  }

  const hold = (event: GestureResponderEvent) => {
    dropClickOfRelease()
    props.onLongPress?.(event)
  }

  return (
    <PlatformPressable
      // A disabled button is out of the tab order anyway; a change of its index would drop the focus at once.
      {...(inBrowser && role === 'button' && { tabIndex: 0 })}
      {...rowActions}
      {...props}
      {...(inBrowser && { onKeyDown: pressOnKey })}
      {...(inBrowser && props.onLongPress && { onLongPress: hold })}
      {...(hint && { 'aria-describedby': hintId })}
      // Browsers know chosen tabs and options, but pressed buttons.
      {...(inBrowser && role === 'button' && { 'aria-selected': undefined, 'aria-pressed': props['aria-selected'] })}
      role={role}
      aria-label={label ?? undefined}
      onPress={press}
      style={state => [inBrowser && styles.focusRing, typeof style === 'function' ? style(state) : style]}
    >
      {inBrowser && !props.disabled && <TouchArea reach={props.hitSlop} />}
      {children}
      {/* Browsers know no hints, but descriptions, which may stand unseen. */}
      {!!hint && (
        <Text id={hintId} style={styles.unseen}>
          {hint}
        </Text>
      )}
    </PlatformPressable>
  )
}

/** Browsers ignore `hitSlop`: there an invisible child reaches beyond the edges instead. */
function TouchArea({ reach }: { reach?: Insets | number | null }) {
  if (!reach) return null
  const {
    top = 0,
    right = 0,
    bottom = 0,
    left = 0,
  } = typeof reach === 'number' ? { top: reach, right: reach, bottom: reach, left: reach } : reach
  return <View style={{ position: 'absolute', top: -top, right: -right, bottom: -bottom, left: -left }} />
}

const useStyles = themedStyles(theme => ({
  // The browser itself draws the outline, and only for the keyboard's focus.
  focusRing: { outlineColor: theme.ink, outlineWidth: 2, outlineOffset: 6 },
  unseen: { display: 'none' },
}))
