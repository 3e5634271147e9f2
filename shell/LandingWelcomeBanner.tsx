/** Greets a newcomer on the meeting that an invitation has placed them in. */
import { View } from 'react-native'

import type { JoinStatus } from '@/lib/records'
import { Text } from '@/ui/Text'
import { Fonts, hardShadow, outlinedCard, SHAPE, TEXT, themedStyles, Type } from '@/ui/theme'

const TITLES: Record<JoinStatus, string> = {
  joined: 'Вы идёте',
  pending: 'Заявка отправлена — ждём организатора',
  waitlisted: 'Вы в листе ожидания',
}

interface Props {
  status: JoinStatus
  inviter: string | null
}

export const welcomeLines = (status: JoinStatus, inviter: string | null) => ({
  title: TITLES[status],
  subtitle: inviter && `Вас позвал(а) ${inviter}`,
})

export function LandingWelcomeBanner({ status, inviter }: Props) {
  const styles = useStyles()
  const { title, subtitle } = welcomeLines(status, inviter)
  return (
    <View role="summary" style={styles.card}>
      <Text style={styles.title}>{title}</Text>
      {!!subtitle && <Text style={styles.subtitle}>{subtitle}</Text>}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  card: {
    ...outlinedCard(theme),
    gap: 4,
    marginHorizontal: 20,
    marginBottom: 8,
    padding: 16,
    backgroundColor: theme.btn,
    ...hardShadow(theme, SHAPE.shadow.card),
  },
  title: { ...TEXT.label(theme), color: theme.btnInk },
  subtitle: { fontFamily: Fonts.regular, fontSize: Type.label, color: theme.btnInk },
}))
