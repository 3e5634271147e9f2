import type { ViewProps } from 'react-native'

/** A phone's screen reader finds its way between the two by touch. */
export const usePaneFocus = (_shown?: string | null): ViewProps => ({})
