/**
 * The look of the app in one place: colours, shapes, type and meeting categories.
 * Imports nothing of ours, so that `lib/` can read it without a circle.
 */
import { useSyncExternalStore } from 'react'
import { Appearance, type ImageStyle, Platform, StyleSheet, type TextStyle, type ViewStyle } from 'react-native'

export interface Theme {
  scheme: 'light' | 'dark'
  bg: string
  surface: string
  ink: string
  muted: string
  line: string
  lineStrong: string
  primary: string
  primaryStrong: string
  /** Accent fill of selected chips, opened rows and accept buttons; what stands on it is `fillInk`. */
  fillStrong: string
  fillInk: string
  successInk: string
  ctaInk: string
  bubbleMine: string
  soft: string
  light: string
  btn: string
  btnInk: string
  btnShadow: string
  danger: string
  successDot: string
  desc: string
  shadow: string
  ripple: string
  /** Grey ground of highlighted rows. */
  panel: string
}

export const CTA = '#E4FF1A'
export const CTA_TINT = 'rgba(228,255,26,0.22)'

export const lightTheme: Theme = {
  scheme: 'light',
  bg: '#FFFFFF',
  surface: '#FFFFFF',
  ink: '#101010',
  muted: '#525252',
  line: '#101010',
  lineStrong: '#101010',
  primary: '#101010',
  primaryStrong: '#101010',
  fillStrong: CTA,
  fillInk: '#101010',
  successInk: '#525252',
  ctaInk: '#101010',
  bubbleMine: CTA,
  soft: '#FFFFFF',
  light: '#525252',
  btn: CTA,
  btnInk: '#101010',
  btnShadow: '#101010',
  danger: '#B4231A',
  successDot: '#525252',
  desc: '#525252',
  shadow: '#101010',
  ripple: 'rgba(16,16,16,0.12)',
  panel: '#F2F2F2',
}

export const darkTheme: Theme = {
  scheme: 'dark',
  bg: '#101010',
  surface: '#101010',
  ink: '#EDEEE8',
  muted: '#9A9C94',
  line: '#EDEEE8',
  lineStrong: '#EDEEE8',
  primary: '#EDEEE8',
  primaryStrong: '#EDEEE8',
  fillStrong: CTA,
  fillInk: '#101010',
  successInk: '#9A9C94',
  ctaInk: CTA,
  bubbleMine: CTA,
  soft: '#101010',
  light: '#9A9C94',
  btn: CTA,
  btnInk: '#101010',
  btnShadow: '#55574F',
  danger: '#FF5348',
  successDot: '#9A9C94',
  desc: '#9A9C94',
  shadow: '#55574F',
  ripple: 'rgba(237,238,232,0.14)',
  panel: '#1C1C1A',
}

// Not `useColorScheme`: it asks at every draw, and a browser that was asked just after a change doesn't announce it.
let scheme = Appearance.getColorScheme()
const followers = new Set<() => void>()

Appearance.addChangeListener(({ colorScheme }) => {
  scheme = colorScheme
  followers.forEach(redraw => redraw())
})

function followScheme(redraw: () => void): () => void {
  followers.add(redraw)
  return () => followers.delete(redraw)
}

const systemTheme = (): Theme => (scheme === 'dark' ? darkTheme : lightTheme)

/** The theme of the system's colour scheme; follows it while the app runs. */
export const useTheme = (): Theme => useSyncExternalStore(followScheme, systemTheme)

type StyleTable<T> = { [K in keyof T]: ViewStyle | TextStyle | ImageStyle }

/** Makes a hook that gives a component's styles, built once for each theme. */
export function themedStyles<T extends StyleTable<T>>(build: (theme: Theme) => T): () => T {
  const tables = new Map<Theme, T>()
  return function useStyles() {
    const theme = useTheme()
    let table = tables.get(theme)
    if (!table) {
      table = StyleSheet.create(build(theme))
      tables.set(theme, table)
    }
    return table
  }
}

export const SHAPE = {
  radiusPill: 999,
  radiusCard: 16,
  radiusField: 14,
  radiusSheet: 20,
  borderWidth: 2,
  /** Offsets of the hard shadows. */
  shadow: { control: 3, cta: 4, card: 5, sheet: 6 },
} as const

/** A sharp copy of the control's outline, down and to the right. */
export const hardShadow = (theme: Theme, size: number = SHAPE.shadow.control): ViewStyle => ({
  boxShadow: [{ offsetX: size, offsetY: size, blurRadius: 0, spreadDistance: 0, color: theme.shadow }],
})

const outline = (theme: Theme, borderRadius: number): ViewStyle => ({
  borderRadius,
  borderWidth: SHAPE.borderWidth,
  borderColor: theme.line,
})

const raised = (theme: Theme): ViewStyle => ({ backgroundColor: theme.surface, ...hardShadow(theme) })

/** The frame of a box that lies flat on whatever is beneath. */
export const outlinedCard = (theme: Theme): ViewStyle => outline(theme, SHAPE.radiusCard)

/** The frame of a cover. It shows the same part of the picture in any width. */
export const coverFrame = (theme: Theme): ViewStyle => ({ ...outlinedCard(theme), aspectRatio: 2.2 })

/** A flat card whose parts stand side by side. */
export const outlinedRow = (theme: Theme): ViewStyle => ({
  ...outlinedCard(theme),
  flexDirection: 'row',
  alignItems: 'center',
  gap: 12,
  paddingVertical: 12,
  paddingHorizontal: 16,
})

/** The frame of a small card that stands out of the page. */
export const raisedCard = (theme: Theme): ViewStyle => ({ ...outlinedCard(theme), ...raised(theme) })

/** The frame of a tag, a badge or a circle that lies flat on whatever is beneath. */
export const outlinedPill = (theme: Theme): ViewStyle => outline(theme, SHAPE.radiusPill)

/** The frame of a round-ended control that stands out of the page. */
export const raisedPill = (theme: Theme): ViewStyle => ({ ...outlinedPill(theme), ...raised(theme) })

/** Added to a raised control that is on. It lies flat: a black shadow would look like a part of it. */
export const filledWithInk = (theme: Theme): ViewStyle => ({ backgroundColor: theme.ink, boxShadow: [] })

/** Added to a raised control under the finger: it sinks into the place of its shadow. */
export const PRESSED: ViewStyle = { transform: [{ translateX: 2 }, { translateY: 2 }], boxShadow: [] }

/** Added to a flat control under the finger. */
export const DIMMED: ViewStyle = { opacity: 0.7 }

/** Added to a control that takes no press now. */
export const DISABLED: ViewStyle = { opacity: 0.55 }

/** Browsers would underline the blank at the end of a line, too. */
export const UNDERLINED = {
  textDecorationLine: 'underline',
  ...(Platform.OS === 'web' && { whiteSpace: 'normal' }),
} as const

/** A row in which the button goes beneath the words where large type would break them: give those `flex: 1` and a `minWidth`. */
export const WORDS_AND_BUTTON: ViewStyle = {
  flexDirection: 'row',
  flexWrap: 'wrap',
  alignContent: 'center',
  alignItems: 'center',
  justifyContent: 'flex-end',
}

/** Font roles sit one weight above their names. The family carries the weight: never set `fontWeight` beside it. */
export const Fonts = {
  displayRegular: 'Nunito_700Bold',
  displaySemiBold: 'Nunito_800ExtraBold',
  displayBold: 'Nunito_800ExtraBold',
  displayExtraBold: 'Nunito_900Black',
  regular: 'Nunito_600SemiBold',
  medium: 'Nunito_600SemiBold',
  semiBold: 'Nunito_700Bold',
  bold: 'Nunito_800ExtraBold',
  black: 'Nunito_900Black',
} as const

/** Font sizes by role. */
export const Type = {
  display: 36,
  hero: 30,
  headline: 28,
  stateTitle: 24,
  screen: 17,
  amount: 24,
  stat: 20,
  card: 20,
  section: 15,
  bodyStrong: 15,
  body: 14,
  meta: 13.5,
  label: 13,
  caption: 12,
  micro: 11,
} as const

const preset =
  (fontFamily: string, fontSize: number, color: 'ink' | 'muted' | 'danger', spacing?: TextStyle) =>
  (theme: Theme): TextStyle => ({ fontFamily, fontSize, color: theme[color], ...spacing })

/**
 * The texts that recur, by what they are for. Take one whole, `hint: TEXT.hint(theme)`, or spread it and add what
 * differs. Those made for sentences bring a line height; those made for a few words leave it to the font.
 */
export const TEXT = {
  // Titles, from the largest down.
  hero: preset(Fonts.black, Type.hero, 'ink', { letterSpacing: -0.6 }),
  headline: preset(Fonts.black, Type.headline, 'ink', { letterSpacing: -0.56 }),
  stateTitle: preset(Fonts.black, Type.stateTitle, 'ink', { lineHeight: 28, letterSpacing: -0.5 }),
  cardTitle: preset(Fonts.black, Type.card, 'ink'),
  title: preset(Fonts.black, Type.screen, 'ink'),
  sectionTitle: preset(Fonts.black, Type.section, 'ink'),

  // A few words: names, values, and what stands on controls.
  strong: preset(Fonts.bold, Type.bodyStrong, 'ink'),
  plain: preset(Fonts.semiBold, Type.bodyStrong, 'ink'),
  label: preset(Fonts.bold, Type.body, 'ink'),
  smallLabel: preset(Fonts.bold, Type.label, 'ink'),
  badge: preset(Fonts.bold, Type.caption, 'ink'),

  // A few muted words under or beside those.
  detail: preset(Fonts.semiBold, Type.body, 'muted'),
  meta: preset(Fonts.medium, Type.meta, 'muted'),
  caption: preset(Fonts.semiBold, Type.caption, 'muted'),

  // Sentences.
  paragraph: preset(Fonts.semiBold, Type.bodyStrong, 'ink', { lineHeight: 21 }),
  lead: preset(Fonts.semiBold, Type.bodyStrong, 'muted', { lineHeight: 21 }),
  body: preset(Fonts.regular, Type.body, 'ink', { lineHeight: 20 }),
  note: preset(Fonts.regular, Type.body, 'muted', { lineHeight: 20 }),
  hint: preset(Fonts.semiBold, Type.label, 'muted', { lineHeight: 18 }),
  error: preset(Fonts.semiBold, Type.body, 'danger', { lineHeight: 20 }),
}

type CategoryType = 'coffee' | 'sport' | 'meeting' | 'dinner' | 'trip'

export interface Category {
  type: CategoryType
  label: string
  emoji: string
  color: string
  gradient: readonly [string, string]
  soft: string
  deep: string
}

const category = (type: CategoryType, label: string, emoji: string): Category => ({
  type,
  label,
  emoji,
  color: '#101010',
  gradient: ['#101010', '#101010'],
  soft: '#FFFFFF',
  deep: '#101010',
})

/** In the order of every category chooser. */
export const CATEGORIES: readonly Category[] = [
  category('coffee', 'Кофе', '☕'),
  category('sport', 'Спорт', '🏃'),
  category('meeting', 'Бизнес', '💼'),
  category('dinner', 'Еда', '🍜'),
  category('trip', 'Поездка', '🧳'),
]

export const CATEGORY_BY_TYPE = Object.fromEntries(CATEGORIES.map(entry => [entry.type, entry])) as Record<
  CategoryType,
  Category
>
