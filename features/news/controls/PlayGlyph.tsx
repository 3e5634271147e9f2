import { ActivityIndicator } from 'react-native'

import { Icon } from '@/ui/icons/Icon'

interface Props {
  busy: boolean
  playing: boolean
  size: number
  color: string
}

/** What a press on a button of the player will do, or that it has to wait. */
export const PlayGlyph = ({ busy, playing, size, color }: Props) =>
  busy ? (
    <ActivityIndicator aria-hidden color={color} />
  ) : (
    <Icon name={playing ? 'pause' : 'play'} size={size} color={color} fill />
  )
