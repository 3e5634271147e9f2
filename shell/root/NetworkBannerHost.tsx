/** Says above all screens that there is no network. The strip covers the top edge, so the screens below leave it out. */
import type { PropsWithChildren } from 'react'
import { StatusBar, View } from 'react-native'
import { SafeAreaInsetsContext, useSafeAreaInsets } from 'react-native-safe-area-context'

import { useOffline } from '@/lib/client/network'
import { barStyleFor, BarUnderInk } from '@/ui/screen/statusBar'
import { LiveRegion } from '@/ui/states/LiveRegion'
import { Text } from '@/ui/Text'
import { Fonts, SHAPE, themedStyles, Type, useTheme } from '@/ui/theme'

/**
 * Only the context values change with the connection, while the tree around `children` keeps its
 * shape, so the screens aren't remounted and keep their state.
 */
export function NetworkBannerHost({ children }: PropsWithChildren) {
  // Read above the provider rendered below, so this is the real inset even while the screens are
  // given a top of 0. With a top of 47 the banner pads itself by 56.
  const insets = useSafeAreaInsets()
  const offline = useOffline()
  return (
    <View style={{ flex: 1 }}>
      <LiveRegion>{offline && <Banner top={insets.top} />}</LiveRegion>
      <SafeAreaInsetsContext value={offline ? { ...insets, top: 0 } : insets}>
        <BarUnderInk value={offline}>
          <View style={{ flex: 1 }}>{children}</View>
        </BarUnderInk>
      </SafeAreaInsetsContext>
    </View>
  )
}

function Banner({ top }: { top: number }) {
  const styles = useStyles()
  const { scheme } = useTheme()
  return (
    <View style={[styles.banner, { paddingTop: top + 9 }]}>
      <StatusBar barStyle={barStyleFor(scheme, 'ink')} animated />
      <Text style={styles.text}>Нет сети — показываем сохранённое</Text>
    </View>
  )
}

/**
 * The strip swaps the theme's colours, ink behind and background colour for the text, so the
 * status bar style in `Banner` has to be chosen for ink as well.
 */
const useStyles = themedStyles(theme => ({
  banner: {
    alignItems: 'center',
    paddingBottom: 9,
    paddingHorizontal: 20,
    borderBottomWidth: SHAPE.borderWidth,
    borderColor: theme.line,
    backgroundColor: theme.ink,
  },
  text: { textAlign: 'center', fontFamily: Fonts.bold, fontSize: Type.meta, color: theme.bg },
}))
