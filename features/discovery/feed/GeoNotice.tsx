import { useLocationChoice } from '@/lib/geo/locationChoice'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { Fonts, SHAPE, themedStyles, Type } from '@/ui/theme'

import { offerDeviceLocation } from '../offerDeviceLocation'

/** Says where the meetings are, when that is not around the user, and how to change it. `notice` ends with a blank. */
export function GeoNotice({ notice }: { notice: string }) {
  const styles = useStyles()
  const usesProfile = useLocationChoice() === 'manual'
  const action = usesProfile ? 'Искать по телефону' : 'Открыть настройки геолокации'

  const locate = () => offerDeviceLocation('Без разрешения показываем встречи по району из профиля.')

  return (
    <Pressable label={notice + action} onPress={locate} style={styles.box}>
      <Text style={styles.notice}>
        {notice}
        <Text style={styles.action}>{action}</Text>
      </Text>
    </Pressable>
  )
}

const useStyles = themedStyles(theme => ({
  box: {
    paddingVertical: 12,
    paddingHorizontal: 16,
    borderRadius: SHAPE.radiusField,
    borderWidth: SHAPE.borderWidth,
    borderColor: theme.line,
    backgroundColor: theme.panel,
  },
  notice: { fontFamily: Fonts.medium, fontSize: Type.label, lineHeight: 18, color: theme.muted },
  action: { fontFamily: Fonts.bold, textDecorationLine: 'underline', color: theme.ink },
}))
