/** A person's round face: their photo, and their letters until it has been drawn or when there is none. */
import { Text as PlatformText, View } from 'react-native'

import type { PersonBasics } from '@/lib/records'

import { RemoteImage } from '../photos/RemoteImage'
import { Fonts, outlinedPill, type Theme, useTheme } from '../theme'
import { faceLetters } from './faceLetters'

export type AvatarTone = 'plain' | 'ink' | 'accent'

/** Takes any person as the service sends one. */
export interface AvatarProps extends Partial<PersonBasics> {
  /** Diameter. */
  size?: number
  tone?: AvatarTone
  /** A photo hides the tone: where that tells who is on and who is off, the photo fades instead. */
  faded?: boolean
  onImageLoad?: () => void
}

const toneColors = (theme: Theme, tone: AvatarTone): { disc: string; letters: string } => {
  switch (tone) {
    case 'plain':
      return { disc: theme.surface, letters: theme.ink }
    case 'ink':
      return { disc: theme.ink, letters: theme.bg }
    case 'accent':
      return { disc: theme.fillStrong, letters: theme.fillInk }
  }
}

export function Avatar({ name, initials, avatarUrl, size = 44, tone = 'plain', faded, onImageLoad }: AvatarProps) {
  const theme = useTheme()
  const colors = toneColors(theme, tone)
  const disc = { ...outlinedPill(theme), width: size, height: size, backgroundColor: colors.disc }
  const letterDisc = (
    // The name is said beside the face.
    <View aria-hidden style={[disc, { alignItems: 'center', justifyContent: 'center', overflow: 'hidden' }]}>
      <PlatformText
        style={{ fontFamily: Fonts.black, fontSize: Math.round(size * 0.36), color: colors.letters }}
        numberOfLines={1}
        adjustsFontSizeToFit
      >
        {faceLetters({ name, initials })}
      </PlatformText>
    </View>
  )
  if (!avatarUrl) return letterDisc
  return (
    <RemoteImage
      publicUrl={avatarUrl}
      style={faded ? { ...disc, opacity: 0.4 } : disc}
      thumbWidth={size <= 48 ? 96 : 192}
      fallback={letterDisc}
      onLoad={onImageLoad}
    />
  )
}
