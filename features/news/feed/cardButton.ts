import type { ViewStyle } from 'react-native'

/** Just wide enough for the longest label; a card with no room for two such buttons puts one below the other. */
export const CARD_BUTTON: ViewStyle = { minWidth: 138, paddingHorizontal: 4 }
