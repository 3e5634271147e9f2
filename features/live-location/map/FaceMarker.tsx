import { useEffect, useState } from 'react'
import { View } from 'react-native'

import type { LivePosition, PersonBasics } from '@/lib/records'
import { Avatar, type AvatarTone } from '@/ui/faces/Avatar'
import { Marker } from '@/ui/map/layers'
import { outlinedPill, themedStyles } from '@/ui/theme'

import { isStale } from '../positions'

/** How long the picture is redrawn before it is frozen. */
const REDRAW_MS = { letters: 600, awaitedPhoto: 4000, loadedPhoto: 150 }

interface Props {
  position: LivePosition
  user?: PersonBasics
  label: string
  tone: AvatarTone
  fallbackColor: string
  zIndex: number
  onPress: () => void
}

/** A person's face where they are, faded when that was long ago. */
export function FaceMarker({ position, user, tone, fallbackColor, ...marker }: Props) {
  const styles = useStyles()
  const photo = user?.avatarUrl
  const [loadedPhoto, setLoadedPhoto] = useState<typeof photo>()
  const stage = !photo ? 'letters' : photo === loadedPhoto ? 'loadedPhoto' : 'awaitedPhoto'

  // Members may come after their positions: the "?" must not stay frozen.
  const picture = [stage, photo, user?.name].join()
  const [frozenPicture, setFrozenPicture] = useState<string>()
  useEffect(() => {
    const timer = setTimeout(() => setFrozenPicture(picture), REDRAW_MS[stage])
    return () => clearTimeout(timer)
  }, [picture, stage])

  return (
    <Marker {...marker} at={position} opacity={isStale(position) ? 0.45 : 1} redraws={picture !== frozenPicture}>
      <View style={styles.ring}>
        <Avatar
          size={40}
          tone={tone}
          name={user?.name ?? '?'}
          initials={user?.initials}
          colorHex={user?.colorHex ?? fallbackColor}
          avatarUrl={photo}
          onImageLoad={() => setLoadedPhoto(photo)}
        />
      </View>
    </Marker>
  )
}

const useStyles = themedStyles(theme => ({
  // Without it those who stand close together, or at the place's own mark, run into one shape.
  ring: { ...outlinedPill(theme), borderColor: theme.bg },
}))
