/** The top bar of a screen without the standard header. */
import type { ReactNode } from 'react'
import { View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { usePageTitle } from '@/lib/device/window/pageTitle'

import { BackButton } from '../buttons/BackButton'
import { Text } from '../Text'
import { Fonts, TEXT, themedStyles, Type } from '../theme'
import { goBack } from './goBack'

interface BackBarProps {
  title?: string
  subtitle?: string
  /** Stands above the title, as wide as its own content. */
  center?: ReactNode
  right?: ReactNode
  noBack?: boolean
  /** The navigator's back when missing. */
  onBack?: () => void
}

export function BackBar({ title, subtitle, center, right, noBack, onBack = goBack }: BackBarProps) {
  const styles = useStyles()
  const insets = useSafeAreaInsets()
  usePageTitle(title)
  return (
    <View style={[styles.bar, { paddingTop: insets.top + 6 }]}>
      {!noBack && <BackButton onPress={onBack} />}
      <View style={[styles.middle, !!title && styles.named, !!center && styles.unstretched]}>
        {center}
        {!!title && (
          // In that of a bill people write where to transfer the money.
          <Text role="heading" style={styles.title} numberOfLines={6}>
            {title}
          </Text>
        )}
        {!!subtitle && (
          <Text style={styles.subtitle} numberOfLines={2}>
            {subtitle}
          </Text>
        )}
      </View>
      {right}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  bar: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    // A title of two lines would push the back button down.
    alignItems: 'flex-start',
    justifyContent: 'flex-end',
    gap: 12,
    paddingHorizontal: 20,
    paddingBottom: 10,
  },
  middle: { flex: 1, minWidth: 0, minHeight: 40, justifyContent: 'center' },
  // In large type what stands at the right goes beneath: beside it there would be two letters of the title.
  named: { minWidth: 100 },
  unstretched: { alignItems: 'flex-start' },
  title: { fontFamily: Fonts.black, fontSize: Type.section + 2, color: theme.ink },
  subtitle: TEXT.caption(theme),
}))
