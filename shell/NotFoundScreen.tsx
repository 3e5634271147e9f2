/*
 * Tells that an address has no screen and offers one button, which leads to the feed.
 */
import { useRouter } from 'expo-router'

import { usePageTitle } from '@/lib/device/window/pageTitle'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { closeScreens } from '@/ui/screen/goBack'
import { Header } from '@/ui/screen/Header'
import { Screen } from '@/ui/screen/Screen'
import { StateBlock } from '@/ui/states/StateBlock'

const NO_PAGE = 'Такой страницы нет'

/** What an address leads to that has no screen. */
export function NotFoundScreen() {
  const router = useRouter()
  usePageTitle(NO_PAGE)
  // `dismissTo` returns to a feed that already lies in the stack instead of putting a second one
  // on top of it.
  return (
    <Screen header={<Header />}>
      <StateBlock title={NO_PAGE} body="Проверьте ссылку или обновите приложение.">
        <PrimaryAction label="Открыть ленту" onPress={() => closeScreens(() => router.dismissTo('/feed'))} />
      </StateBlock>
    </Screen>
  )
}
