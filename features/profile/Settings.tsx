/** What the user is shown, what others see of them, and the ways out of the account. */
import { router } from 'expo-router'
import { StyleSheet, View } from 'react-native'

import { PrivacySwitches } from '@/features/onboarding/PrivacySwitches'
import { useAuth } from '@/lib/account/session'
import { shareText } from '@/lib/device/sharing/shareText'
import type { User } from '@/lib/records'
import { trackShareOpened } from '@/lib/telemetry/analytics'
import { userLink } from '@/lib/text/links'
import { RowCard } from '@/ui/cards/RowCard'
import { Section } from '@/ui/cards/Section'
import { Header } from '@/ui/screen/Header'
import { Screen } from '@/ui/screen/Screen'
import { ScrollBody } from '@/ui/screen/ScrollBody'

import { FrequencyRow, LocationRow, RadiusRow } from './settings/FeedRows'
import { SignOutRow } from './settings/SignOutRow'
import { usePrivacy } from './settings/usePrivacy'

/**
 * Makes a two-line text, the name first and the link on its own line.
 */
async function shareProfile({ id, name }: User): Promise<void> {
  // Recorded before the system's sheet is asked for, so it counts openings, including those that
  // end in nothing being sent.
  trackShareOpened({ screen: 'settings', entity: 'profile', role: 'none', channel: 'system' })
  // The press handler does not wait for this promise, so a rejection would go unhandled. It is
  // swallowed here, and the user is told nothing.
  await shareText(`${name} в Velmora\n${userLink(id)}`).catch(() => {})
}

export function Settings() {
  const { user } = useAuth()
  // Called before the check for a user, because hooks may not follow an early return. The result
  // is spread whole into PrivacySwitches, so a field renamed in one has to be renamed in the
  // other.
  const switches = usePrivacy()
  if (!user) return null

  // The rows with a route only open a page: «Удалить аккаунт» deletes nothing here.
  return (
    <Screen header={<Header title="Настройки" />}>
      <ScrollBody style={styles.content}>
        <Section title="Что показывать">
          <FrequencyRow user={user} />
          <RadiusRow user={user} />
          <LocationRow />
          <RowCard title="Уведомления" onPress={() => router.push('/notification-settings')} />
        </Section>
        <Section title="Профиль">
          <RowCard title="Редактировать профиль" onPress={() => router.push('/profile/edit')} />
          <RowCard title="Поделиться профилем" icon="share" onPress={() => shareProfile(user)} />
        </Section>
        <Section title="Приватность">
          <PrivacySwitches {...switches} />
        </Section>
        <Section title="Безопасность">
          <RowCard title="Заблокированные" onPress={() => router.push('/blocked')} />
          <View style={styles.exits}>
            <SignOutRow />
            <RowCard title="Удалить аккаунт" danger onPress={() => router.push('/delete-account')} />
          </View>
        </Section>
      </ScrollBody>
    </Screen>
  )
}

/**
 * The exits stand 24 apart against 14 elsewhere, which makes it less likely that a tap meant for
 * signing out lands on deletion.
 */
const styles = StyleSheet.create({
  content: { gap: 14 },
  exits: { gap: 24, marginTop: 14 },
})
