/** Which notifications the service may push to the phone. */
import { useLoad } from '@/lib/async/useLoad'
import { openAppSettings } from '@/lib/device/app/appSettings'
import { areNotificationsAllowed } from '@/lib/device/background/notifications'
import type { NotificationSettings } from '@/lib/records'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { InkCard } from '@/ui/cards/InkCard'
import { PaperCard } from '@/ui/cards/PaperCard'
import { Section } from '@/ui/cards/Section'
import { ToggleRow } from '@/ui/choices/ToggleRow'
import { Header } from '@/ui/screen/Header'
import { Screen } from '@/ui/screen/Screen'
import { ScrollBody } from '@/ui/screen/ScrollBody'
import { Text } from '@/ui/Text'
import { Fonts, TEXT, themedStyles, Type } from '@/ui/theme'

import { usePushSettings } from './notifications/usePushSettings'

/**
 * `key` links a row to its setting: it picks the value to show and is passed to `change`. Its type
 * lets only names of existing settings compile.
 */
interface Row {
  key: keyof NotificationSettings
  title: string
  hint: string
}

/**
 * The order here is the order on the screen. A setting added to `NotificationSettings` does not
 * appear by itself; it needs a row here. Titles of groups and keys of rows also serve as React
 * keys, so they must stay unique within their lists.
 */
const GROUPS: { title: string; rows: Row[] }[] = [
  {
    title: 'Встречи',
    rows: [
      { key: 'invites', title: 'Приглашения и заявки', hint: 'Зовут на встречу, просятся к вам' },
      { key: 'activityUpdates', title: 'Изменения встреч', hint: 'Перенесли, отменили, скоро начало' },
      { key: 'afterMeeting', title: 'После встречи', hint: 'Итоги, «Когда снова?» и обещания' },
    ],
  },
  {
    title: 'Общение',
    rows: [
      { key: 'messages', title: 'Сообщения', hint: 'Чат встречи и личная переписка' },
      { key: 'communities', title: 'Сообщества', hint: 'Публикации и ответы под ними' },
    ],
  },
]

/**
 * Keeps no switch state of its own: each row shows `settings[key]` and reports a press through
 * `change` with the same key. What happens when saving fails is therefore decided in
 * `usePushSettings`, not here.
 */
export function NotificationSettingsScreen() {
  const styles = useStyles()
  const { settings, change } = usePushSettings()
  // The permission is changed outside the app, in the phone's settings, so it is read again on
  // every return. Otherwise the warning would still stand after the user had followed its button
  // and allowed notifications.
  const allowed = useLoad(areNotificationsAllowed, [], { onResume: true }).data
  // The warning needs a definite `false`. Testing with `!allowed` would also show it while the
  // answer is still missing.
  return (
    <Screen header={<Header title="Настройки уведомлений" />}>
      <ScrollBody style={styles.content}>
        {allowed === false && (
          <InkCard>
            <Text style={styles.noticeTitle}>Уведомления запрещены в системе</Text>
            <Text style={styles.noticeText}>Пока запрет стоит, ни одна настройка ниже не сработает.</Text>
            <SecondaryAction
              testID="open-system-settings"
              label="Открыть настройки телефона"
              onPress={openAppSettings}
              style={styles.noticeButton}
            />
          </InkCard>
        )}
        {GROUPS.map(group => (
          <Section key={group.title} title={group.title}>
            <PaperCard style={styles.rows}>
              {group.rows.map(({ key, title, hint }) => (
                <ToggleRow
                  key={key}
                  title={title}
                  hint={hint}
                  value={settings[key]}
                  // Not awaited: the switch takes the next press at once.
                  onChange={value => void change(key, value)}
                />
              ))}
            </PaperCard>
          </Section>
        ))}
        <Text style={styles.hint}>
          Выключенное не приходит на телефон, но остаётся в колокольчике: ничего не теряется.
        </Text>
      </ScrollBody>
    </Screen>
  )
}

/**
 * The notice lies on an `InkCard`, so its texts and button take `theme.bg` as their colour. In the
 * two text styles `color` must come after the spread, or the colour of the shared style would win.
 */
const useStyles = themedStyles(theme => ({
  content: { gap: 14 },
  noticeTitle: { ...TEXT.title(theme), lineHeight: 22, color: theme.bg },
  noticeText: { ...TEXT.body(theme), color: theme.bg },
  // The usual outline has the card's own colour.
  noticeButton: { borderColor: theme.bg, outlineColor: theme.bg, boxShadow: [] },
  rows: { gap: 18 },
  hint: { fontFamily: Fonts.medium, fontSize: Type.label, lineHeight: 18, color: theme.muted },
}))
