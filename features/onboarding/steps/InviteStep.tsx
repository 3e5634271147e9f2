/*
 * Fetches the newcomer's referral link and offers to copy or share it. The result of
 * `fetchInvitation` drives the screen: undefined shows a spinner, null an apology, and an
 * invitation the card with its two actions. The step collects no answer, so its `onNext` does
 * nothing, and going on does not depend on the link.
 */
import { useState } from 'react'
import { View } from 'react-native'

import { StepShell } from '@/features/onboarding/StepShell'
import { useLoad } from '@/lib/async/useLoad'
import { copyText } from '@/lib/device/sharing/copyText'
import { shareText } from '@/lib/device/sharing/shareText'
import { trackShareOpened } from '@/lib/telemetry/analytics'
import { fetchMyReferral } from '@/lib/text/links'
import { Button } from '@/ui/buttons/Button'
import { PressableCard } from '@/ui/cards/PressableCard'
import { Spinner } from '@/ui/states/Spinner'
import { Text } from '@/ui/Text'
import { TextWithSigns } from '@/ui/TextWithSigns'
import { TEXT, themedStyles } from '@/ui/theme'

interface Invitation {
  url: string
  /** The text to send. */
  message: string
}

/**
 * Gives null, not undefined, when there is no link, because the step takes undefined for an answer
 * still to come.
 */
async function fetchInvitation(): Promise<Invitation | null> {
  const targets = (await fetchMyReferral())?.targets
  // Prefers the `other` target and otherwise takes the first one listed. The empty object at the
  // end lets the destructuring work when there are no targets at all.
  const { url, share } = targets?.other ?? Object.values(targets ?? {})[0] ?? {}
  // An empty share text falls back to the bare link, so there is always something to send.
  return url ? { url, message: share || url } : null
}

export function InviteStep() {
  const styles = useStyles()
  /** Undefined until the service has answered. */
  const invitation = useLoad(fetchInvitation, []).data

  return (
    <StepShell
      step="invite"
      title="Позовите знакомых"
      subtitle="Со своими людьми первая встреча случается заметно быстрее. Шаг можно пропустить."
      centered
      onNext={() => {}}
    >
      {invitation === undefined && <Spinner tone="ink" />}
      {invitation === null && (
        <Text style={styles.note}>Ссылку не удалось получить. Пригласить друзей можно позже из профиля.</Text>
      )}
      {invitation && <InvitationLink {...invitation} />}
    </StepShell>
  )
}

/**
 * The two actions use different texts: copying takes only `url`, sharing sends the whole
 * `message`. Once set, `copied` stays true for as long as the card is shown.
 */
function InvitationLink({ url, message }: Invitation) {
  const styles = useStyles()
  const [copied, setCopied] = useState(false)
  const state = copied ? 'Скопировано ✓' : 'Нажмите, чтобы скопировать'

  const copy = async () => {
    // The label changes only after `copyText` reports success.
    if (await copyText(url)) setCopied(true)
  }
  const send = async () => {
    // Counted before the share sheet opens, so the event stands for an attempt and not for a link
    // sent. A failed share is dropped quietly; the button can be pressed again.
    trackShareOpened({ screen: 'onboarding', entity: 'invite', role: 'none', channel: 'system' })
    await shareText(message).catch(() => {})
  }

  // The link is cut to one line on screen, while a press copies it in full.
  return (
    <View style={styles.invitation}>
      <PressableCard label={null} onPress={copy} style={styles.card}>
        <Text numberOfLines={1} style={styles.url}>
          {url}
        </Text>
        <TextWithSigns style={styles.note}>{state}</TextWithSigns>
      </PressableCard>
      <Button variant="secondary" label="Поделиться ссылкой" onPress={send} />
    </View>
  )
}

/**
 * `note` serves both the apology in the step and the copy hint on the card.
 */
const useStyles = themedStyles(theme => ({
  invitation: { gap: 16 },
  card: {
    gap: 6,
    padding: 16,
  },
  url: TEXT.strong(theme),
  note: { ...TEXT.detail(theme), lineHeight: 20 },
}))
