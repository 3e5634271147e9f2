/** One face that is marked on or off. */
import { View } from 'react-native'

import type { PersonBasics } from '@/lib/records'

import { Text } from '../Text'
import { Fonts, themedStyles } from '../theme'
import { Avatar } from './Avatar'
import { DashedCircle } from './DashedCircle'
import { faceLetters } from './faceLetters'

export interface GridFace extends Pick<PersonBasics, 'id' | 'name' | 'avatarUrl'> {
  initials?: string
  /** Shown by the grid only. */
  caption?: string
  /** Stays as it is marked, in the grid. */
  fixed?: boolean
}

interface FaceDotProps {
  face: GridFace
  on?: boolean
  /** Diameter. */
  size: number
  /** While off, a dashed circle with the letters, never the photo. */
  dashedOff?: boolean
}

export function FaceDot({ face, on, size, dashedOff }: FaceDotProps) {
  const styles = useStyles()
  if (on || !dashedOff) {
    const { name, initials, avatarUrl } = face
    return (
      <Avatar
        name={name}
        initials={initials}
        avatarUrl={avatarUrl}
        size={size}
        tone={on ? 'ink' : 'plain'}
        faded={!on}
      />
    )
  }
  return (
    <View aria-hidden>
      <DashedCircle size={size}>
        <Text style={[styles.letters, { fontSize: Math.round(size * 0.36) }]}>{faceLetters(face)}</Text>
      </DashedCircle>
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  letters: { fontFamily: Fonts.black, color: theme.ink },
}))
