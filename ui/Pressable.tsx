/**
 * The base of everything that can be pressed. It demands a spoken name, is a button unless told otherwise, ignores
 * presses while the last one is still at work and the second half of a double tap that began on another control, and
 * serves the keyboard in the browser.
 */
import { NavigationContext } from 'expo-router/react-navigation'
import {
  type ComponentProps,
  createContext,
  type KeyboardEvent,
  type ReactNode,
  use,
  useLayoutEffect,
  useRef,
} from 'react'
import {
  type GestureResponderEvent,
  type Insets,
  Platform,
  Pressable as PlatformPressable,
  View,
  type ViewProps,
} from 'react-native'

import { admitPress } from '@/lib/device/taps/secondTap'
import { keepFocus, passFocusOn } from '@/lib/device/window/focus'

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

export function Pressable({ label, role = 'button', onPress, style, children, ...props }: PressableProps) {
  const styles = useStyles()
  const rowActions = use(RowActions)
  const screen = use(NavigationContext)
  const busy = useRef(false)
  const wasInFront = useRef(false)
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
    passFocusOn(event)
    const work = onPress?.(event)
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
      // Browsers know chosen tabs and options, but pressed buttons.
      {...(inBrowser && role === 'button' && { 'aria-selected': undefined, 'aria-pressed': props['aria-selected'] })}
      role={role}
      aria-label={label ?? undefined}
      onPress={press}
      style={state => [inBrowser && styles.focusRing, typeof style === 'function' ? style(state) : style]}
    >
      {inBrowser && !props.disabled && <TouchArea reach={props.hitSlop} />}
      {children}
    </PlatformPressable>
  )
}

/** Browsers do this for real buttons and links only; ours, and switches, checkboxes and tabs, want it too. */
function pressOnKey(event: KeyboardEvent<HTMLElement>) {
  const { currentTarget } = event
  // Held down, Enter would press a real button again and again.
  if (event.repeat && event.key === 'Enter' && event.target === currentTarget) event.preventDefault()
  const presses = event.key === ' ' || (event.key === 'Enter' && currentTarget.role === 'link')
  if (!presses || event.target !== currentTarget || /^(BUTTON|A)$/.test(currentTarget.tagName)) return
  event.preventDefault()
  if (!event.repeat) currentTarget.click()
}

/** A finger that is lifted soon after a long press clicks in a browser: on the menu that has opened beneath it. */
function dropClickOfRelease(): void {
  const touch = new AbortController()
  const end = (event: Event) => {
    event.preventDefault()
    touch.abort()
  }
  for (const type of ['touchend', 'touchcancel', 'mouseup']) {
    document.addEventListener(type, end, { capture: true, signal: touch.signal })
  }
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
}))
