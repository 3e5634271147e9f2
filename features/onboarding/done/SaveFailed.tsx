import { openURL } from 'expo-linking'
import { View } from 'react-native'

import { SUPPORT_EMAIL } from '@/lib/client/config'
import { Pressable } from '@/ui/Pressable'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { StateBlock } from '@/ui/states/StateBlock'
import { Text } from '@/ui/Text'
import { Fonts, SHAPE, themedStyles, Type } from '@/ui/theme'
import { notify } from '@/ui/toast'

const writeToSupport = (): Promise<unknown> =>
  openURL(`mailto:${SUPPORT_EMAIL}`).catch(() => notify('Почта не открылась', `Напишите нам на ${SUPPORT_EMAIL}.`))

export function SaveFailed({ onRetry }: { onRetry: () => void }) {
  const styles = useStyles()
  return (
    <View style={styles.screen}>
      <StateBlock
        art={
          <View aria-hidden style={styles.badge}>
            <Text style={styles.mark}>!</Text>
          </View>
        }
        title="Ответы сохранены — не удалось отправить"
        body="Проверьте сеть и нажмите «Повторить». Вводить заново ничего не нужно."
      >
        <PrimaryAction size="lg" testID="onboarding-retry" label="Повторить" onPress={onRetry} />
        {!!SUPPORT_EMAIL && (
          <Pressable label="Написать нам" hitSlop={10} onPress={writeToSupport}>
            <Text style={styles.link}>Написать нам</Text>
          </Pressable>
        )}
      </StateBlock>
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  screen: { flex: 1, backgroundColor: theme.bg },
  badge: {
    width: 72,
    height: 72,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: SHAPE.radiusPill,
    backgroundColor: theme.ink,
  },
  mark: { fontFamily: Fonts.black, fontSize: Type.display, color: theme.bg },
  link: { fontFamily: Fonts.bold, fontSize: Type.bodyStrong, color: theme.ink, textDecorationLine: 'underline' },
}))
