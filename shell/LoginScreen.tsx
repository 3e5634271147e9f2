/** Signs a person in, or creates their account, with a code that comes by e-mail. */
import { ActivityIndicator, KeyboardAvoidingView, ScrollView, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { BackButton } from '@/ui/buttons/BackButton'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { Text } from '@/ui/Text'
import { Fonts, themedStyles, Type, useTheme } from '@/ui/theme'

import { CodeStep } from './signIn/CodeStep'
import { EmailStep } from './signIn/EmailStep'
import { CODE_LENGTH, isEmail } from './signIn/rules'
import { type SignIn, useSignIn } from './signIn/useSignIn'

/**
 * Handles the safe area and the keyboard itself. Which step shows, what the fields hold and what
 * the buttons do all come from the single `useSignIn` call, passed on whole to the step and to the
 * footer.
 */
export function LoginScreen() {
  const styles = useStyles()
  const insets = useSafeAreaInsets()
  const signIn = useSignIn()
  const isEmailStep = signIn.step === 'email'
  // The bottom padding is the larger of the inset and 20, so an inset of 34 gives 34 and none
  // gives 20, while the top adds 10 to its inset. With `handled`, a tap on a button inside the
  // scroll view works while the keyboard is open instead of only closing it.
  return (
    <KeyboardAvoidingView
      behavior="padding"
      style={[styles.screen, { paddingTop: insets.top + 10, paddingBottom: Math.max(insets.bottom, 20) }]}
    >
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
        <BackButton onPress={signIn.back} />
        <Text role="heading" style={styles.title}>
          {isEmailStep ? 'Войти' : 'Введите код'}
        </Text>
        {isEmailStep ? <EmailStep {...signIn} /> : <CodeStep {...signIn} />}
      </ScrollView>
      <View style={styles.footer}>
        <MainAction {...signIn} />
      </View>
    </KeyboardAvoidingView>
  )
}

/** As a rule the code step has none: the sixth digit starts the check. */
function MainAction(signIn: SignIn) {
  const { step, email, code, name, needsName, codeRefused, fromLink, error, busy, sendCode, checkCode } = signIn
  // Read above the early returns, because hooks must run in the same order on every render, though
  // only the last line needs the colour.
  const { primary } = useTheme()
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
  if (codeRefused) {
    return (
      <PrimaryAction size="lg" testID="login-resend-new" label="Прислать новый код" onPress={sendCode} loading={busy} />
    )
  }
  const isFull = code.length === CODE_LENGTH
  // The button can show before it may be pressed: it takes a full code and, if a name is needed,
  // one that is more than blanks.
  if (fromLink || needsName || (isFull && error)) {
    return (
      <PrimaryAction
        size="lg"
        testID="login-verify"
        label="Войти"
        onPress={checkCode}
        disabled={!isFull || (needsName && !name.trim())}
        loading={busy}
      />
    )
  }
  // The indicator carries no text, so its label is what a screen reader announces.
  return busy ? <ActivityIndicator color={primary} aria-label="Загрузка" /> : null
}

/**
 * The footer's 56 points include its 12 of top padding, which leaves 44 for the content.
 */
const useStyles = themedStyles(theme => ({
  screen: { flex: 1, backgroundColor: theme.bg },
  content: { gap: 20, paddingHorizontal: 20, paddingBottom: 20 },
  title: { fontFamily: Fonts.black, fontSize: Type.hero, letterSpacing: -0.6, color: theme.ink },
  footer: { minHeight: 56, justifyContent: 'center', paddingTop: 12, paddingHorizontal: 20 },
}))
