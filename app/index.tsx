import { View } from 'react-native'

import { Text } from '@/ui/Text'
import { useTheme } from '@/ui/theme'

export default function Index() {
  const theme = useTheme()
  return (
    <View style={{ flex: 1, backgroundColor: theme.bg }}>
      <Text style={{ color: theme.ink }}>Velmora</Text>
    </View>
  )
}
