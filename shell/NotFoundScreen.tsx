import { useRouter } from 'expo-router'
import { View } from 'react-native'

import { Header } from '@/ui/screen/Header'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { StateBlock } from '@/ui/states/StateBlock'
import { themedStyles } from '@/ui/theme'

/** What an address leads to that has no screen. */
export function NotFoundScreen() {
  const styles = useStyles()
  const router = useRouter()
  return (
    <View style={styles.screen}>
      <Header />
      <StateBlock title="Такой страницы нет" body="Проверьте ссылку или обновите приложение.">
        <PrimaryAction label="Открыть ленту" onPress={() => router.replace('/feed')} />
      </StateBlock>
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  screen: { flex: 1, backgroundColor: theme.bg },
}))
