import type { ReactNode } from 'react'
import { View } from 'react-native'

import { ForwardIcon } from '../icons/ForwardIcon'
import { Icon, type IconName } from '../icons/Icon'
import { Pressable, type PressableProps } from '../Pressable'
import { Spinner } from '../states/Spinner'
import { Text } from '../Text'
import { outlinedCard, TEXT, themedStyles, useTheme } from '../theme'

interface Props extends Pick<PressableProps, 'onPress' | 'aria-expanded'> {
  title: string
  /** Stands under the title. */
  value?: string
  /** Spoken in place of the title and the value. */
  spoken?: string
  /** Cuts the title and the value to so many lines each. */
  lines?: number
  /** At the right end, in place of the chevron. */
  icon?: IconName
  /** The same for what is no icon. */
  mark?: ReactNode
  danger?: boolean
  busy?: boolean
}

/** A bordered row that opens or switches something. */
export function RowCard({
  title,
  value,
  spoken,
  lines,
  icon,
  mark,
  danger = false,
  busy = false,
  ...pressable
}: Props) {
  const styles = useStyles()
  const theme = useTheme()
  const color = danger ? theme.danger : theme.ink
  const sign = icon ? <Icon name={icon} size={20} color={color} /> : <ForwardIcon size={20} color={color} />
  return (
    <Pressable
      {...pressable}
      label={spoken ?? null}
      disabled={busy}
      aria-busy={busy}
      style={({ pressed }) => [styles.card, pressed && styles.pressed]}
    >
      <View style={styles.words}>
        <Text numberOfLines={lines} style={[styles.title, { color }]}>
          {title}
        </Text>
        {!!value && (
          <Text numberOfLines={lines} style={styles.value}>
            {value}
          </Text>
        )}
      </View>
      {busy ? <Spinner tone="ink" /> : (mark ?? sign)}
    </Pressable>
  )
}

const useStyles = themedStyles(theme => ({
  card: {
    ...outlinedCard(theme),
    minHeight: 54,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingVertical: 10,
    paddingHorizontal: 16,
  },
  pressed: { backgroundColor: theme.panel },
  words: { flex: 1, gap: 2 },
  title: TEXT.strong(theme),
  value: TEXT.meta(theme),
}))
