/*
 * Asks for the camera with two ways on: allow it, or mark people by their faces instead. It holds
 * no state and asks for no permission itself; both presses go to the callbacks of the view around
 * it.
 */
import { View } from 'react-native'

import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { PaperCard } from '@/ui/cards/PaperCard'
import { Icon } from '@/ui/icons/Icon'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles, useTheme } from '@/ui/theme'

interface Props {
  onAllow: () => unknown
  onGiveUp: () => void
}

/** Stands in for a camera that the app may not use. */
export function CameraAccessCard({ onAllow, onGiveUp }: Props) {
  const styles = useStyles()
  const { ink } = useTheme()
  return (
    <PaperCard>
      <View style={styles.row}>
        <Icon name="camera" size={22} color={ink} />
        <Text role="alert" style={styles.title}>
          Нужен доступ к камере для QR
        </Text>
      </View>
      <View style={styles.row}>
        <PrimaryAction size="sm" share label="Разрешить" onPress={onAllow} />
        <SecondaryAction size="sm" share label="Отмечать по лицам" onPress={onGiveUp} />
      </View>
    </PaperCard>
  )
}

/**
 * One row style serves both lines. Wrapping lets the buttons drop under each other when the width
 * runs out, and the title takes what the icon leaves.
 */
const useStyles = themedStyles(theme => ({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 10 },
  title: { ...TEXT.strong(theme), flex: 1 },
}))
