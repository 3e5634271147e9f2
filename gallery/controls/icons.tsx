import { View } from 'react-native'

import { Icon } from '@/ui/icons/Icon'
import { ICON_PATHS } from '@/ui/icons/iconPaths'
import { useTheme } from '@/ui/theme'

import { GalleryPage, GallerySection } from '../GalleryPage'

export default function IconsGallery() {
  const { ink } = useTheme()
  const names = Object.keys(ICON_PATHS) as (keyof typeof ICON_PATHS)[]
  return (
    <GalleryPage>
      {[20, 40].map(size => (
        <GallerySection key={size} title={`${size} точек`}>
          <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 14 }}>
            {names.map(name => (
              <Icon key={name} name={name} size={size} color={ink} />
            ))}
          </View>
        </GallerySection>
      ))}
      <GallerySection title="Залитые">
        <View style={{ flexDirection: 'row', gap: 14 }}>
          <Icon name="play" size={40} color={ink} fill />
          <Icon name="pause" size={40} color={ink} fill />
          <Icon name="heart" size={40} color={ink} fill />
        </View>
      </GallerySection>
    </GalleryPage>
  )
}
