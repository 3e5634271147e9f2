/** The first screen of somebody who isn't signed in: what a meeting here looks like, and the way to sign in. */
import { router } from 'expo-router'
import { ScrollView, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { DashedCircle } from '@/ui/faces/DashedCircle'
import { PaperCard } from '@/ui/cards/PaperCard'
import { Pressable } from '@/ui/Pressable'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { Text } from '@/ui/Text'
import { DIMMED, Fonts, SHAPE, themedStyles, Type } from '@/ui/theme'

const FACE_SIZE = 26

const signIn = () => router.replace('/login')

export function OnboardingWelcome() {
  const styles = useStyles()
  const insets = useSafeAreaInsets()
  return (
    <View style={styles.screen}>
      <ScrollView contentContainerStyle={[styles.content, { paddingTop: insets.top + 36 }]}>
        <Text role="heading" style={styles.title}>
          Встречи рядом, куда можно одному
        </Text>
        <Text style={styles.subtitle}>Видно, кто идёт, ещё до того, как вы решили прийти.</Text>
        <Text style={styles.sampleLabel}>Пример встречи рядом</Text>
        <SampleMeeting />
      </ScrollView>
      <View style={[styles.footer, { paddingBottom: Math.max(insets.bottom, 24) }]}>
        <PrimaryAction size="lg" label="Начать" testID="welcome-start" onPress={signIn} />
        <Pressable
          label="Уже есть аккаунт? Войти"
          testID="welcome-login"
          hitSlop={8}
          onPress={signIn}
          style={({ pressed }) => [styles.login, pressed && DIMMED]}
        >
          <Text style={styles.loginText}>
            Уже есть аккаунт? <Text style={styles.loginWord}>Войти</Text>
          </Text>
        </Pressable>
      </View>
    </View>
  )
}

function SampleMeeting() {
  const styles = useStyles()
  return (
    <PaperCard>
      <View style={styles.row}>
        <Text style={styles.when}>Пт · 19:30</Text>
        <Text style={styles.detail}>1 км</Text>
      </View>
      <Text style={styles.meeting}>Настолки: Каркассон</Text>
      <View style={[styles.row, styles.people]}>
        <View aria-hidden style={styles.faces}>
          {[0, 1, 2].map(seat => (
            <View key={seat} style={[styles.face, seat > 0 && styles.overlap]} />
          ))}
          {[3, 4, 5].map(seat => (
            <DashedCircle key={seat} size={FACE_SIZE} />
          ))}
        </View>
        <Text style={styles.detail}>идут 3 из 6</Text>
      </View>
    </PaperCard>
  )
}

const useStyles = themedStyles(theme => ({
  screen: { flex: 1, backgroundColor: theme.bg },
  content: { flexGrow: 1, paddingHorizontal: 20, paddingBottom: 24 },
  title: { fontFamily: Fonts.black, fontSize: Type.display, lineHeight: 40, letterSpacing: -0.8, color: theme.ink },
  subtitle: {
    marginTop: 12,
    fontFamily: Fonts.semiBold,
    fontSize: Type.bodyStrong,
    lineHeight: 22,
    color: theme.muted,
  },
  sampleLabel: { marginTop: 32, marginBottom: 10, fontFamily: Fonts.bold, fontSize: Type.label, color: theme.muted },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'space-between', gap: 8 },
  when: { fontFamily: Fonts.bold, fontSize: Type.body, color: theme.ink },
  detail: { fontFamily: Fonts.semiBold, fontSize: Type.body, color: theme.muted },
  meeting: { fontFamily: Fonts.black, fontSize: Type.card, lineHeight: 25, color: theme.ink },
  people: { marginTop: 4, paddingTop: 12, borderTopWidth: SHAPE.borderWidth, borderTopColor: theme.line },
  faces: { flexDirection: 'row', gap: 3 },
  face: {
    width: FACE_SIZE,
    height: FACE_SIZE,
    borderRadius: SHAPE.radiusPill,
    borderWidth: SHAPE.borderWidth,
    borderColor: theme.bg,
    backgroundColor: theme.ink,
  },
  overlap: { marginLeft: -10 },
  footer: { gap: 16, paddingTop: 12, paddingHorizontal: 20 },
  login: { alignSelf: 'center' },
  loginText: { textAlign: 'center', fontFamily: Fonts.semiBold, fontSize: Type.bodyStrong, color: theme.muted },
  loginWord: { fontFamily: Fonts.bold, color: theme.ink },
}))
