/*
 * Draws the step in which the emailed code is entered, together with a name if the account is to
 * be created. It keeps no state: everything comes from SignIn, and each change goes back through
 * its functions. The opening text depends on whether a link has brought the code, and below the
 * fields stand the ways to get another code or change the address.
 */
import { View } from 'react-native'

import { minutesAndSeconds } from '@/lib/text/format'
import { TextLink } from '@/ui/buttons/TextLink'
import { TextField } from '@/ui/fields/TextField'
import { Text } from '@/ui/Text'
import { Fonts, TEXT, themedStyles, Type } from '@/ui/theme'

import { CodeCells } from './CodeCells'
import { canCheck } from './rules'
import type { SignIn } from './useSignIn'

export function CodeStep(signIn: SignIn) {
  const styles = useStyles()
  // The error has one place at a time: under the cells, or in the name field once a name is
  // needed.
  const { email, code, codeNumber, name, needsName, fromLink, error, changeCode, changeName, changeAddress } = signIn
  // A new codeNumber mounts the cells afresh, so their delayed focus runs again. When a name is
  // needed they give up the focus to the name field, whose keyboard key checks the code only under
  // canCheck and while not busy.
  return (
    <>
      {fromLink ? (
        <Text style={styles.lead}>Войти как {email}? Нажмите «Войти», только если этот вход запрашивали вы.</Text>
      ) : (
        <View>
          <Text style={styles.lead}>Мы отправили шесть цифр на</Text>
          <Text
            numberOfLines={1}
            adjustsFontSizeToFit
            minimumFontScale={0.8}
            ellipsizeMode="middle"
            style={styles.email}
          >
            {email}
          </Text>
        </View>
      )}
      <CodeCells key={codeNumber} value={code} onChange={changeCode} autoFocus={!needsName} />
      {!!error && !needsName && (
        <Text role="alert" style={styles.error}>
          {error}
        </Text>
      )}
      {needsName && (
        <View style={styles.name}>
          <TextField
            label="Ваше имя"
            placeholder="Как вас зовут"
            dictatePrompt="Ваше имя"
            autoFocus
            value={name}
            onChangeText={changeName}
            returnKeyType="done"
            onSubmitEditing={() => canCheck(signIn) && !signIn.busy && signIn.checkCode()}
            error={error}
          />
          <Text balanced role="alert" style={styles.newcomer}>
            Похоже, вы впервые. Введите имя, чтобы создать аккаунт.
          </Text>
        </View>
      )}
      <View style={styles.links}>
        <Resend {...signIn} />
        <TextLink
          underlined
          hitSlop={0}
          style={styles.link}
          textStyle={styles.linkText}
          label="Изменить почту"
          onPress={changeAddress}
        />
      </View>
    </>
  )
}

/**
 * The order of the checks matters: a refused code hides both countdown and link, even with seconds
 * left. The link appears when secondsLeft reaches 0.
 */
function Resend({ isCodeRefused, secondsLeft, busy, sendCode }: SignIn) {
  const styles = useStyles()
  // The empty view keeps its place in the row: with space-between, the link for changing the
  // address would otherwise move to the left edge.
  if (isCodeRefused) return <View />
  if (secondsLeft > 0) return <Text style={styles.wait}>Прислать снова · {minutesAndSeconds(secondsLeft)}</Text>
  return (
    <TextLink
      underlined
      hitSlop={0}
      style={styles.link}
      textStyle={styles.linkText}
      testID="login-resend"
      label="Прислать снова"
      onPress={sendCode}
      disabled={busy}
    />
  )
}

/**
 * The links turn hitSlop off and get their touch height from minHeight. The row may wrap when both
 * don't fit beside each other.
 */
const useStyles = themedStyles(theme => ({
  lead: { ...TEXT.lead(theme), lineHeight: 22 },
  email: { ...TEXT.strong(theme), lineHeight: 22 },
  error: { fontFamily: Fonts.semiBold, fontSize: Type.label, color: theme.danger },
  name: { gap: 8 },
  newcomer: TEXT.hint(theme),
  links: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    columnGap: 16,
  },
  wait: TEXT.detail(theme),
  link: { minHeight: 48, justifyContent: 'center' },
  linkText: { fontSize: Type.body },
}))
