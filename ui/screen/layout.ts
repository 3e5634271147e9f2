/** How a wide window is divided: side navigation, list column, centred content. */
import { useMemo } from 'react'
import { useWindowDimensions, type ViewStyle } from 'react-native'

const WIDE_FROM_W = 900

export const SIDE_NAV_W = 248
/** The greatest width of the content column on a wide window. */
export const CONTENT_MAX_W = 668
/** The list's column on screens that show a list beside its detail. */
export const LIST_COL_W = 382

interface Layout {
  wide: boolean
  width: number
  height: number
}

/** The record stays the same object until the window changes: effects may depend on it. */
export function useLayout(): Layout {
  const { width, height } = useWindowDimensions()
  return useMemo(() => ({ wide: width >= WIDE_FROM_W, width, height }), [width, height])
}

const CONTENT_COLUMN: ViewStyle = { width: '100%', maxWidth: CONTENT_MAX_W, alignSelf: 'center' }

/** The centred column on a wide window, nothing on a narrow one. */
export const useContentColumn = (): ViewStyle | null => (useLayout().wide ? CONTENT_COLUMN : null)
