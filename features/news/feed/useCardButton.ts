import { useWindowDimensions, type ViewStyle } from 'react-native'

/** What the longest label takes at the usual size of type, and what lies around it. */
const LABEL_WIDTH = 104
const ICON_WIDTH = 34

/** Just wide enough for the longest label; a card with no room for two such buttons puts one below the other. */
export const useCardButton = (): ViewStyle => ({
  minWidth: ICON_WIDTH + LABEL_WIDTH * Math.max(1, useWindowDimensions().fontScale),
  paddingHorizontal: 4,
})
