/*
 * Draws a bar that starts a new meeting without naming a point. It holds no state and takes no
 * props; `MapSheet` puts it below the lists while a search is on.
 */
import { View } from 'react-native'

import { Icon } from '@/ui/icons/Icon'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { DIMMED, SHAPE, TEXT, themedStyles, useTheme } from '@/ui/theme'

import { createAtPoint } from '../links'

/** For a meeting at a spot that no search finds. */
export function PickBar() {
  const styles = useStyles()
  const { ink } = useTheme()
  // The handler is wrapped so that the press event is not passed on as the point.
  return (
    <Pressable
      label="Выбрать точку на карте и организовать там встречу"
      onPress={() => createAtPoint()}
      style={({ pressed }) => [styles.bar, pressed && DIMMED]}
    >
      <Icon name="pin" size={20} color={ink} />
      <View style={styles.words}>
        <Text style={styles.text}>Выбрать точку на карте</Text>
        <Text style={styles.hint}>или задержите палец на карте</Text>
      </View>
    </Pressable>
  )
}

/**
 * The automatic top margin pushes the bar to the sheet's end when the lists above leave room.
 */
const useStyles = themedStyles(theme => ({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 10,
    marginTop: 'auto',
    paddingTop: 12,
    paddingBottom: 28,
    borderTopWidth: SHAPE.borderWidth,
    borderColor: theme.line,
  },
  words: { flexShrink: 1, gap: 1 },
  text: TEXT.plain(theme),
  hint: TEXT.hint(theme),
}))
