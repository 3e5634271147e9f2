import { FaceMarker } from './map/FaceMarker'
import type { LivePerson } from './useLivePeople'

interface Props {
  person: LivePerson
  /** For a person without a colour of their own. */
  fallbackColor: string
  onPress: () => void
}

/** Somebody from one of the user's meetings, above the pins of the Map tab. */
export function LiveMarker({ person, fallbackColor, onPress }: Props) {
  return (
    <FaceMarker
      position={person}
      user={person.user}
      label={`${person.user?.name ?? 'Участник'} на карте, встреча «${person.activityTitle}»`}
      tone="accent"
      fallbackColor={fallbackColor}
      zIndex={3}
      onPress={onPress}
    />
  )
}
