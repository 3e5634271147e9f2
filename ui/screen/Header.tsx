import { View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { usePageTitle } from '@/lib/device/window/pageTitle'

import { BackButton } from '../buttons/BackButton'
import { RoundButton } from '../buttons/RoundButton'
import type { IconName } from '../icons/Icon'
import { Text } from '../Text'
import { Fonts, themedStyles, Type } from '../theme'
import { goBack } from './goBack'

export interface HeaderAction {
  icon: IconName
  iconAngle?: number
  /** What a screen reader says. */
  label: string
  onPress: () => void
  disabled?: boolean
}

interface Props {
  title?: string
  /** Goes back in the navigator when absent. */
  onBack?: () => void
  backLabel?: string
  right?: readonly HeaderAction[]
  /** An empty slot instead of the back button: the title keeps its place. */
  noBack?: boolean
}

/** The top of a pushed screen. */
export function Header({ title, onBack = goBack, backLabel, right = [], noBack = false }: Props) {
  const styles = useStyles()
  const { top } = useSafeAreaInsets()
  usePageTitle(title)
  return (
    <View style={[styles.bar, { paddingTop: top + 6 }]}>
      {noBack ? <View style={styles.slot} /> : <BackButton onPress={onBack} label={backLabel} />}
      {title ? (
        <Text role="heading" numberOfLines={2} maxFontSizeMultiplier={0} style={styles.title}>
          {title}
        </Text>
      ) : (
        <View style={styles.space} />
      )}
      <View style={styles.right}>
        {right.map(action => (
          <RoundButton key={action.label} {...action} />
        ))}
      </View>
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  bar: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 20, paddingBottom: 10 },
  slot: { width: 40, height: 40 },
  space: { flex: 1 },
  title: {
    flex: 1,
    // Otherwise a browser gives a long word its whole width.
    minWidth: 0,
    textAlign: 'center',
    fontFamily: Fonts.bold,
    fontSize: Type.screen,
    color: theme.ink,
  },
  right: { minWidth: 40, flexDirection: 'row', justifyContent: 'flex-end', gap: 8 },
}))
