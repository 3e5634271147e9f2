import { ActivityIndicator, View } from 'react-native'

import { useTheme } from '../theme'

/** Stands for a screen that isn't known yet. */
export function LoadingScreen() {
  const { bg, primary } = useTheme()
  return (
    <View style={{ flex: 1, justifyContent: 'center', backgroundColor: bg }}>
      <ActivityIndicator color={primary} aria-label="Загрузка" />
    </View>
  )
}
