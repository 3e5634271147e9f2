/** Which notifications the service may push to the phone. */
import { useEffect, useState } from 'react'
import { ScrollView, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { openAppSettings } from '@/lib/device/appSettings'
import { areNotificationsAllowed } from '@/lib/device/notifications'
import { onForeground } from '@/lib/client/network'
import type { NotificationSettings } from '@/lib/records'
import { Header } from '@/ui/screen/Header'
import { InkCard } from '@/ui/cards/InkCard'
import { PaperCard } from '@/ui/cards/PaperCard'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { Text } from '@/ui/Text'
import { Fonts, themedStyles, Type } from '@/ui/theme'
import { Toggle } from '@/ui/fields/Toggle'

import { changePushSettings, getPushSettings } from './notifications/api'

interface Row {
  key: keyof NotificationSettings
  title: string
  hint: string
}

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

const ALL_ON: NotificationSettings = {
  invites: true,
  activityUpdates: true,
  afterMeeting: true,
  messages: true,
  communities: true,
}

/** Whatever an answer leaves out stays as it is. */
const changed = (change?: Partial<NotificationSettings>) => (shown: NotificationSettings) => ({ ...shown, ...change })

function usePushSettings() {
  const [settings, setSettings] = useState(ALL_ON)

  useEffect(() => {
    const visit = new AbortController()
    getPushSettings(visit.signal).then(
      answer => setSettings(changed(answer)),
      () => {},
    )
    return () => visit.abort()
  }, [])

  const change = async (key: keyof NotificationSettings, value: boolean) => {
    setSettings(changed({ [key]: value }))
    try {
      setSettings(changed(await changePushSettings({ [key]: value })))
    } catch {
      setSettings(changed({ [key]: !value }))
    }
  }
  return { settings, change }
}

/** undefined while the phone hasn't said. */
function useNotificationsAllowed(): boolean | undefined {
  const [allowed, setAllowed] = useState<boolean>()
  useEffect(() => {
    const read = () => areNotificationsAllowed().then(setAllowed, () => setAllowed(undefined))
    void read()
    return onForeground(read)
  }, [])
  return allowed
}

export function NotificationSettingsScreen() {
  const styles = useStyles()
  const insets = useSafeAreaInsets()
  const { settings, change } = usePushSettings()
  const allowed = useNotificationsAllowed()
  return (
    <View style={styles.screen}>
      <Header title="Настройки уведомлений" />
      <ScrollView contentContainerStyle={[styles.content, { paddingBottom: insets.bottom + 24 }]}>
        {allowed === false && (
          <InkCard>
            <Text style={styles.noticeTitle}>Уведомления запрещены в системе</Text>
            <Text style={styles.noticeText}>Пока запрет стоит, ни одна настройка ниже не сработает.</Text>
            <SecondaryAction
              testID="open-system-settings"
              label="Открыть настройки телефона"
              onPress={openAppSettings}
            />
          </InkCard>
        )}
        {GROUPS.map(group => (
          <View key={group.title} style={styles.group}>
            <Text role="heading" style={styles.groupTitle}>
              {group.title}
            </Text>
            <PaperCard style={styles.rows}>
              {group.rows.map(({ key, title, hint }) => (
                <View key={key} style={styles.row}>
                  <View style={styles.texts}>
                    <Text style={styles.title}>{title}</Text>
                    <Text style={styles.hint}>{hint}</Text>
                  </View>
                  <Toggle
                    tone="ink"
                    accessibilityLabel={title}
                    value={settings[key]}
                    // Not awaited: the switch takes the next press at once.
                    onValueChange={value => void change(key, value)}
                  />
                </View>
              ))}
            </PaperCard>
          </View>
        ))}
        <Text style={styles.hint}>
          Выключенное не приходит на телефон, но остаётся в колокольчике: ничего не теряется.
        </Text>
      </ScrollView>
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  screen: { flex: 1, backgroundColor: theme.bg },
  content: { gap: 24, paddingTop: 10, paddingHorizontal: 20 },
  noticeTitle: { fontFamily: Fonts.black, fontSize: Type.screen, lineHeight: 22, color: theme.bg },
  noticeText: { fontFamily: Fonts.medium, fontSize: Type.body, lineHeight: 20, color: theme.bg },
  group: { gap: 10 },
  groupTitle: { fontFamily: Fonts.black, fontSize: Type.section, color: theme.ink },
  rows: { gap: 18 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 16 },
  texts: { flex: 1, gap: 2 },
  title: { fontFamily: Fonts.bold, fontSize: Type.bodyStrong, lineHeight: 20, color: theme.ink },
  hint: { fontFamily: Fonts.medium, fontSize: Type.label, lineHeight: 18, color: theme.muted },
}))
