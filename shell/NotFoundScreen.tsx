import { useRouter } from 'expo-router'

import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { Header } from '@/ui/screen/Header'
import { Screen } from '@/ui/screen/Screen'
import { StateBlock } from '@/ui/states/StateBlock'

/** What an address leads to that has no screen. */
export function NotFoundScreen() {
  const router = useRouter()
  return (
    <Screen header={<Header />}>
      <StateBlock title="Такой страницы нет" body="Проверьте ссылку или обновите приложение.">
        <PrimaryAction label="Открыть ленту" onPress={() => router.dismissTo('/feed')} />
      </StateBlock>
    </Screen>
  )
}
