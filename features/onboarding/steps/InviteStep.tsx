import { setStringAsync } from 'expo-clipboard'
import { useEffect, useState } from 'react'
import { ActivityIndicator, View } from 'react-native'

import { StepShell } from '@/features/onboarding/StepShell'
import { trackShareOpened } from '@/lib/telemetry/analytics'
import { shareText } from '@/lib/device/shareText'
import { fetchMyReferral } from '@/lib/text/links'
import { Button } from '@/ui/buttons/Button'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { Fonts, hardShadow, PRESSED, SHAPE, themedStyles, Type, useTheme } from '@/ui/theme'

interface Invitation {
  url: string
  /** The text to send. */
  message: string
}

async function fetchInvitation(): Promise<Invitation | null> {
  const targets = (await fetchMyReferral())?.targets
  const { url, share } = targets?.other ?? Object.values(targets ?? {})[0] ?? {}
  return url ? { url, message: share || url } : null
}

export function InviteStep() {
  const styles = useStyles()
  const { ink } = useTheme()
  /** Undefined until the service has answered. */
  const [invitation, setInvitation] = useState<Invitation | null>()

  useEffect(() => {
    let closed = false
    void fetchInvitation().then(found => {
      if (!closed) setInvitation(found)
    })
    return () => {
      closed = true
    }
  }, [])

  return (
    <StepShell
      step="invite"
      title="Позовите знакомых"
      subtitle="Со своими людьми первая встреча случается заметно быстрее. Шаг можно пропустить."
      centered
      onNext={() => {}}
    >
      {invitation === undefined && <ActivityIndicator color={ink} />}
      {invitation === null && (
        <Text style={styles.note}>Ссылку не удалось получить. Пригласить друзей можно позже из профиля.</Text>
      )}
      {invitation && <InvitationLink {...invitation} />}
    </StepShell>
  )
}

function InvitationLink({ url, message }: Invitation) {
  const styles = useStyles()
  const [copied, setCopied] = useState(false)
  const state = copied ? 'Скопировано ✓' : 'Нажмите, чтобы скопировать'

  const copy = async () => {
    const done = await setStringAsync(url).catch(() => false)
    if (done) setCopied(true)
  }
  const send = async () => {
    trackShareOpened({ screen: 'onboarding', entity: 'invite', role: 'none', channel: 'system' })
    await shareText(message).catch(() => {})
  }

  return (
    <View style={styles.invitation}>
      <Pressable label={`${url}, ${state}`} onPress={copy} style={({ pressed }) => [styles.card, pressed && PRESSED]}>
        <Text numberOfLines={1} style={styles.url}>
          {url}
        </Text>
        <Text style={styles.note}>{state}</Text>
      </Pressable>
      <Button variant="secondary" label="Поделиться ссылкой" onPress={send} />
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  invitation: { gap: 16 },
  card: {
    gap: 6,
    padding: 16,
    borderRadius: SHAPE.radiusCard,
    borderWidth: SHAPE.borderWidth,
    borderColor: theme.line,
    backgroundColor: theme.surface,
    ...hardShadow(theme),
  },
  url: { fontFamily: Fonts.bold, fontSize: Type.section, color: theme.ink },
  note: { fontFamily: Fonts.semiBold, fontSize: Type.body, lineHeight: 20, color: theme.muted },
}))
