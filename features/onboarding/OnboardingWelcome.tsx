/** The first screen of somebody who isn't signed in: what a meeting here looks like, and the way to sign in. */
import { router } from 'expo-router'
import { View } from 'react-native'

import { usePageTitle } from '@/lib/device/window/pageTitle'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { PaperCard } from '@/ui/cards/PaperCard'
import { DashedCircle } from '@/ui/faces/DashedCircle'
import { Pressable } from '@/ui/Pressable'
import { Footer } from '@/ui/screen/Footer'
import { Screen } from '@/ui/screen/Screen'
import { ScrollBody } from '@/ui/screen/ScrollBody'
import { Text } from '@/ui/Text'
import { DIMMED, Fonts, SHAPE, TEXT, themedStyles } from '@/ui/theme'

/**
 * Shared by the filled discs and the dashed circles, so taken and free seats stay the same size in
 * one row.
 */
const FACE_SIZE = 26

/**
 * Replaces the route instead of pushing, so this screen doesn't stay beneath the login and going
 * back from there won't return to it.
 */
const signIn = () => router.replace('/login')

/**
 * Both footer controls run the same `signIn`: somebody new and somebody with an account take one
 * path. The second is a single press target around the whole sentence; the bold word inside it has
 * no handler of its own and differs only in style.
 */
export function OnboardingWelcome() {
  const styles = useStyles()
  usePageTitle('Добро пожаловать')
  return (
    <Screen
      footer={
        <Footer minBottom={24} style={styles.footer}>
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
        </Footer>
      }
    >
      <ScrollBody style={styles.content}>
        <Text role="heading" style={styles.title}>
          Встречи рядом, куда можно{'\u00a0'}одному
        </Text>
        <Text balanced style={styles.subtitle}>
          Видно, кто идёт, ещё до того, как вы решили прийти.
        </Text>
        <Text style={styles.sampleLabel}>Пример встречи рядом</Text>
        <SampleMeeting />
      </ScrollBody>
    </Screen>
  )
}

/**
 * Fixed content: nothing is loaded and nothing reacts to a press. Seats 0 to 2 are drawn filled
 * and 3 to 5 dashed, which has to agree with the written "3 из 6"; change the arrays and the text
 * together. The circles are hidden from screen readers, so that text alone tells them the count.
 */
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

/**
 * Filled discs overlap by arithmetic: each is 26 wide, the row adds a gap of 3 and `overlap` takes
 * back 10, so the next one starts 19 further on and covers 7 of its neighbour. The three together
 * take 26 + 19 + 19 = 64. Their border has the colour `theme.bg`, which keeps dark discs apart
 * where they meet. The first one gets no `overlap`, or it would stick out of the row on the left.
 */
const useStyles = themedStyles(theme => ({
  content: { paddingTop: 36 },
  // A larger one takes three lines on small phones.
  title: { ...TEXT.headline(theme), lineHeight: 33 },
  subtitle: { ...TEXT.lead(theme), marginTop: 12, lineHeight: 22 },
  sampleLabel: { ...TEXT.smallLabel(theme), marginTop: 32, marginBottom: 10, color: theme.muted },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'space-between', gap: 8 },
  when: TEXT.label(theme),
  detail: TEXT.detail(theme),
  meeting: { ...TEXT.cardTitle(theme), lineHeight: 25 },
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
  footer: { gap: 16 },
  login: { alignSelf: 'center' },
  loginText: { ...TEXT.plain(theme), textAlign: 'center', color: theme.muted },
  loginWord: { fontFamily: Fonts.bold, color: theme.ink },
}))
