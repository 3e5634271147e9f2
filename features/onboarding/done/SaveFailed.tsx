/*
 * Shows a full-screen failure state once the answers could not be sent. The retry itself belongs
 * to the caller, who passes it as `onRetry`; the component keeps no state. A second way out, a
 * letter to support, is drawn when an address is configured.
 */
import { View } from 'react-native'

import { SUPPORT_EMAIL } from '@/lib/client/config'
import { openLink } from '@/lib/device/links/openLink'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { TextLink } from '@/ui/buttons/TextLink'
import { Screen } from '@/ui/screen/Screen'
import { StateBlock } from '@/ui/states/StateBlock'
import { Text } from '@/ui/Text'
import { Fonts, SHAPE, themedStyles, Type } from '@/ui/theme'
import { notify } from '@/ui/toast/toast'

/**
 * A mail link that cannot be opened ends in a toast that spells out the address, so the user can
 * still write by hand and the press leaves no unhandled rejection.
 */
const writeToSupport = (): Promise<unknown> =>
  openLink(`mailto:${SUPPORT_EMAIL}`, { scheme: 'mailto' }).catch(() =>
    notify('Почта не открылась', `Напишите нам на ${SUPPORT_EMAIL}.`),
  )

/**
 * The `!!` before `SUPPORT_EMAIL` turns the address into a boolean: without it an empty string
 * would itself become a child, and React Native wants text inside a Text.
 */
export function SaveFailed({ onRetry }: { onRetry: () => void }) {
  const styles = useStyles()
  return (
    <Screen>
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
        {!!SUPPORT_EMAIL && <TextLink underlined label="Написать нам" onPress={writeToSupport} />}
      </StateBlock>
    </Screen>
  )
}

const useStyles = themedStyles(theme => ({
  badge: {
    width: 72,
    height: 72,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: SHAPE.radiusPill,
    backgroundColor: theme.ink,
  },
  mark: { fontFamily: Fonts.black, fontSize: Type.display, color: theme.bg },
}))
