import { ScrollView, View } from 'react-native'

import type { ActivityType } from '@/lib/records'
import { Icon } from '@/ui/Icon'
import { Pressable } from '@/ui/Pressable'
import { RemoteImage } from '@/ui/photos/RemoteImage'
import { Text } from '@/ui/Text'
import { Fonts, SHAPE, themedStyles, Type, useTheme } from '@/ui/theme'

import { nounsOf } from '../activityRules'
import { Section } from '@/ui/cards/Section'
import { TextLink } from '@/ui/buttons/TextLink'
import type { Photos } from './usePhotos'

interface Props {
  photos: Photos
  type: ActivityType
  canAdd: boolean
  onOpen: (url: string) => void
}

/** The photos of the meeting, with a way to add one. */
export function PhotoStrip({ photos, type, canAdd, onOpen }: Props) {
  const styles = useStyles()
  const { muted } = useTheme()
  const { list, adding, add } = photos
  // In place of the picture's own retry: here a press opens the photo.
  const missing = (
    <View style={[styles.photo, styles.missing]}>
      <Icon name="image" size={24} color={muted} />
    </View>
  )
  return (
    <Section
      title="Фото"
      right={canAdd && <TextLink label={adding ? 'Загрузка…' : '+ Добавить'} disabled={adding} onPress={add} />}
    >
      {list.length === 0 ? (
        <Text style={styles.empty}>Пока нет фото {nounsOf(type).genitive}.</Text>
      ) : (
        <ScrollView
          horizontal
          showsHorizontalScrollIndicator={false}
          style={styles.strip}
          contentContainerStyle={styles.photos}
        >
          {list.map(({ id, url, thumbUrl }) => (
            <Pressable
              key={id}
              label="Открыть фото"
              onPress={() => onOpen(url)}
              onLongPress={() => onOpen(url)}
              delayLongPress={280}
            >
              <RemoteImage publicUrl={thumbUrl ?? url} thumbWidth={252} style={styles.photo} fallback={missing} />
            </Pressable>
          ))}
        </ScrollView>
      )}
    </Section>
  )
}

const useStyles = themedStyles(theme => ({
  empty: { fontFamily: Fonts.medium, fontSize: Type.body, color: theme.muted },
  // Scrolls from one edge of the page to the other.
  strip: { marginHorizontal: -20 },
  photos: { gap: 8, paddingHorizontal: 20 },
  photo: {
    width: 84,
    height: 84,
    borderRadius: SHAPE.radiusField,
    borderWidth: SHAPE.borderWidth,
    borderColor: theme.line,
  },
  missing: { alignItems: 'center', justifyContent: 'center', backgroundColor: theme.panel },
}))
