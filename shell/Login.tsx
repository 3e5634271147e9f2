/** Signs a person in, or creates their account, with a code that comes by e-mail. */
import { View } from 'react-native'

import { usePageTitle } from '@/lib/device/window/pageTitle'
import { useBackKey } from '@/lib/device/window/useBackKey'
import { BackButton } from '@/ui/buttons/BackButton'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { Footer } from '@/ui/screen/Footer'
import { Screen } from '@/ui/screen/Screen'
import { ScrollBody } from '@/ui/screen/ScrollBody'
import { Spinner } from '@/ui/states/Spinner'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { CodeStep } from './signIn/CodeStep'
import { EmailStep } from './signIn/EmailStep'
import { canCheck, CODE_LENGTH, isEmail } from './signIn/rules'
import { type SignIn, useSignIn } from './signIn/useSignIn'

/**
 * One `useSignIn` call holds the state for the whole screen. Its result is handed down complete to
 * the current step and to the footer button, so they can't disagree; a second call in a child
 * would give that child a state of its own.
 */
export function Login() {
  const styles = useStyles()
  const signIn = useSignIn()
  const isEmailStep = signIn.step === 'email'
  const title = isEmailStep ? 'Войти' : 'Введите код'
  usePageTitle(title)
  // No screen lies beneath: by itself the key would close the app.
  useBackKey(signIn.back)
  return (
    <Screen
      footer={
        <Footer>
          <View style={styles.action}>
            <MainAction {...signIn} />
          </View>
        </Footer>
      }
    >
      <ScrollBody style={styles.content}>
        <BackButton onPress={signIn.back} />
        <Text role="heading" style={styles.title}>
          {title}
        </Text>
        {isEmailStep ? <EmailStep {...signIn} /> : <CodeStep {...signIn} />}
      </ScrollBody>
    </Screen>
  )
}

/** As a rule the code step has none: the sixth digit starts the check. */
function MainAction(signIn: SignIn) {
  const { step, email, code, needsName, isCodeRefused, fromLink, error, busy, sendCode, checkCode } = signIn
  if (step === 'email') {
    return (
      <PrimaryAction
        size="lg"
        testID="login-send"
        label="Получить код"
        onPress={sendCode}
        disabled={!isEmail(email)}
        loading={busy}
      />
    )
  }
  // Stands before the check button on purpose: once a code is refused, a new one is offered even
  // if `fromLink` or `needsName` is set, since pressing on with the same digits would lead
  // nowhere.
  if (isCodeRefused) {
    return (
      <PrimaryAction size="lg" testID="login-resend-new" label="Прислать новый код" onPress={sendCode} loading={busy} />
    )
  }
  const isFull = code.length === CODE_LENGTH
  // The cases where typing does not start the check: a link waits to be confirmed, a name is asked
  // for, or an earlier try failed. A failure with only five digits left shows no button, as there
  // is no full code to send again.
  if (fromLink || needsName || (isFull && error)) {
    return (
      <PrimaryAction
        size="lg"
        testID="login-verify"
        label="Войти"
        onPress={checkCode}
        disabled={!canCheck(signIn)}
        loading={busy}
      />
    )
  }
  return busy ? <Spinner /> : null
}

/**
 * The `minHeight` of `action` keeps 44 points free in the footer even while `MainAction` renders
 * null.
 */
const useStyles = themedStyles(theme => ({
  content: { gap: 20, paddingTop: 6, paddingBottom: 20 },
  title: TEXT.hero(theme),
  action: { minHeight: 44, justifyContent: 'center' },
}))
