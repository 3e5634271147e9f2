import { View } from 'react-native'

import { Pressable, type PressableProps } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { TextField } from '@/ui/fields/TextField'
import { DIMMED, Fonts, themedStyles, Type } from '@/ui/theme'

import { CodeCells } from './CodeCells'
import { minutesAndSeconds } from './rules'
import type { SignIn } from './useSignIn'

export function CodeStep(signIn: SignIn) {
  const styles = useStyles()
  const { email, code, name, needsName, fromLink, error, changeCode, changeName, changeAddress } = signIn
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
      <CodeCells value={code} onChange={changeCode} />
      {!!error && !needsName && (
        <Text role="alert" style={styles.error}>
          {error}
        </Text>
      )}
      {needsName && (
        <TextField
          label="Ваше имя"
          placeholder="Как вас зовут"
          dictatePrompt="Ваше имя"
          autoFocus
          value={name}
          onChangeText={changeName}
          error={error}
        />
      )}
      <View style={styles.links}>
        <Resend {...signIn} />
        <TextLink label="Изменить почту" onPress={changeAddress} />
      </View>
    </>
  )
}

function Resend({ codeRefused, secondsLeft, busy, sendCode }: SignIn) {
  const styles = useStyles()
  if (codeRefused) return <View />
  if (secondsLeft > 0) return <Text style={styles.wait}>Прислать снова · {minutesAndSeconds(secondsLeft)}</Text>
  return <TextLink testID="login-resend" label="Прислать снова" onPress={sendCode} disabled={busy} />
}

function TextLink({ label, ...pressable }: Pick<PressableProps, 'label' | 'onPress' | 'disabled' | 'testID'>) {
  const styles = useStyles()
  return (
    <Pressable
      {...pressable}
      label={label}
      style={({ pressed }) => [styles.link, (pressed || pressable.disabled) && DIMMED]}
    >
      <Text style={styles.linkText}>{label}</Text>
    </Pressable>
  )
}

const useStyles = themedStyles(theme => ({
  lead: { fontFamily: Fonts.semiBold, fontSize: Type.bodyStrong, lineHeight: 22, color: theme.desc },
  email: { fontFamily: Fonts.bold, fontSize: Type.bodyStrong, lineHeight: 22, color: theme.ink },
  error: { fontFamily: Fonts.semiBold, fontSize: Type.label, color: theme.danger },
  links: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    columnGap: 16,
  },
  wait: { fontFamily: Fonts.semiBold, fontSize: Type.body, color: theme.muted },
  link: { minHeight: 48, justifyContent: 'center' },
  linkText: { fontFamily: Fonts.bold, fontSize: Type.body, color: theme.ink, textDecorationLine: 'underline' },
}))
