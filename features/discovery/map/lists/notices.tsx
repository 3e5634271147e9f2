/** What the sheet says above a list, or in the place of its rows. */
import { useLocationChoice } from '@/lib/geo/locationChoice'
import { Pressable } from '@/ui/Pressable'
import { LiveRegion } from '@/ui/states/LiveRegion'
import { Text } from '@/ui/Text'
import { DIMMED, outlinedCard, SHAPE, TEXT, themedStyles } from '@/ui/theme'

import { offerDeviceLocation } from '../../offerDeviceLocation'

/**
 * Shared by the notice below and the empty sheet, so both ask in the same way and with the same
 * words about what happens without permission.
 */
export const allowLocation = (): Promise<void> => offerDeviceLocation('Без разрешения ищем по району из профиля.')

/**
 * The grey style comes after the box style and overrides its side margins with 0, so this notice
 * takes the full width of its container.
 */
export function GreyNotice({ text }: { text: string }) {
  const styles = useStyles()
  return (
    <LiveRegion style={[styles.box, styles.grey]}>
      <Text style={styles.notice}>{text}</Text>
    </LiveRegion>
  )
}

/** Without the user's position the places are not those nearest to them. */
export function LocationNotice() {
  const styles = useStyles()
  const text =
    useLocationChoice() === 'manual'
      ? 'Ищем по району из профиля — расстояния и порядок мест могут быть неточными. Искать по телефону.'
      : 'Мы не знаем, где вы — расстояния и порядок мест могут быть неточными. Открыть настройки геолокации.'
  // The whole notice is the button, and its full text is the label, so a screen reader hears the
  // reason as well as the action.
  return (
    <Pressable label={text} onPress={allowLocation} style={({ pressed }) => [styles.box, pressed && DIMMED]}>
      <Text style={styles.notice}>{text}</Text>
    </Pressable>
  )
}

/**
 * Takes a plain string. The polite live region lets a screen reader finish speaking before it
 * reads out that nothing was found.
 */
export function EmptyLine({ children }: { children: string }) {
  const styles = useStyles()
  return (
    <Text aria-live="polite" style={styles.empty}>
      {children}
    </Text>
  )
}

const useStyles = themedStyles(theme => ({
  box: {
    ...outlinedCard(theme),
    marginHorizontal: 16,
    marginBottom: 6,
    paddingVertical: 8,
    paddingHorizontal: 12,
    borderRadius: SHAPE.radiusField,
  },
  grey: { marginHorizontal: 0, backgroundColor: theme.panel },
  notice: TEXT.hint(theme),
  empty: { ...TEXT.note(theme), paddingVertical: 20, textAlign: 'center' },
}))
