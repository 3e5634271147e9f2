import { useRef, useState } from 'react'

import { pointAway, regionAt } from '@/lib/geo/geometry'
import { DEFAULT_COORDS } from '@/lib/geo/location'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { Avatar } from '@/ui/faces/Avatar'
import { Circle, Line, Marker } from '@/ui/map/layers'
import type { MapCamera } from '@/ui/map/mapTypes'
import { MapView } from '@/ui/map/MapView'
import { PinMarker } from '@/ui/map/PinMarker'
import { useTheme } from '@/ui/theme'

import { GalleryPage, GallerySection, GalleryText } from '../GalleryPage'
import { people } from '../people'

const [anya, boris] = people(2)
const REGION = regionAt(DEFAULT_COORDS, 0.01)
const ANYA_AT = pointAway(DEFAULT_COORDS, 260, 50)
const BORIS_AT = pointAway(DEFAULT_COORDS, 300, 230)
const TRACK = [pointAway(DEFAULT_COORDS, 520, 320), pointAway(DEFAULT_COORDS, 280, 290), BORIS_AT]

export default function MapGallery() {
  const { ink } = useTheme()
  const camera = useRef<MapCamera>(null)
  const [region, setRegion] = useState(REGION)
  const [heading, setHeading] = useState(0)
  const [said, setSaid] = useState('')

  return (
    <GalleryPage>
      <GallerySection title="Карта">
        <MapView
          ref={camera}
          initialRegion={REGION}
          gestures="all"
          showsUser
          onSettled={setRegion}
          onHeading={setHeading}
          onLongPress={({ lat, lng }) => setSaid(`Долгое нажатие: ${lat.toFixed(4)}, ${lng.toFixed(4)}`)}
          style={{ height: 360 }}
        >
          <Line points={TRACK} color={ink} width={4} />
          <Circle center={ANYA_AT} radiusM={150} color={ink} fill={`${ink}22`} />
          <PinMarker at={DEFAULT_COORDS} title="Место встречи" />
          <Marker at={ANYA_AT} label="Аня" onPress={() => setSaid('Нажата Аня')}>
            <Avatar {...anya} size={40} tone="accent" />
          </Marker>
          <Marker at={BORIS_AT} label="Борис" opacity={0.45}>
            <Avatar {...boris} size={40} tone="ink" />
          </Marker>
        </MapView>
        <GalleryText>{[...Object.values(region), heading].map(degrees => degrees.toFixed(4)).join(' · ')}</GalleryText>
        <GalleryText>{said}</GalleryText>
        <SecondaryAction
          size="sm"
          label="К Ане"
          onPress={() => camera.current?.moveTo(regionAt(ANYA_AT, 0.005), 350)}
        />
        <SecondaryAction size="sm" label="Севером вверх" onPress={() => camera.current?.faceNorth(300)} />
      </GallerySection>

      <GallerySection title="Без жестов">
        <MapView initialRegion={REGION} gestures="none" style={{ height: 140 }}>
          <PinMarker at={DEFAULT_COORDS} title="Парк" />
        </MapView>
      </GallerySection>
    </GalleryPage>
  )
}
