import type { ViewStyle } from 'react-native'

/** The sharp corner of a chat's bubble, on its sender's side. */
export const bubbleCorner = (mine: boolean): ViewStyle =>
  mine ? { borderBottomRightRadius: 4 } : { borderBottomLeftRadius: 4 }
