/** The last tab: who is signed in, and what belongs to the account. */
import { useRouter } from 'expo-router'
import { useState } from 'react'
import { ActivityIndicator, ScrollView, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { useAuth } from '@/lib/account/session'
import { useContentColumn } from '@/ui/screen/layout'
import { ActionSheet } from '@/ui/sheets/ActionSheet'
import { Avatar } from '@/ui/faces/Avatar'
import { Icon, type IconName } from '@/ui/Icon'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { Fonts, SHAPE, themedStyles, Type, useTheme } from '@/ui/theme'

export function ProfileScreen() {
  const styles = useStyles()
  const router = useRouter()
  const { top } = useSafeAreaInsets()
  const column = useContentColumn()
  const { user, signOut } = useAuth()
  const [asksToSignOut, setAsksToSignOut] = useState(false)
  const [signingOut, setSigningOut] = useState(false)
  if (!user) return null

  const leave = () => {
    setSigningOut(true)
    void signOut()
  }
  return (
    <ScrollView style={styles.screen} contentContainerStyle={[styles.content, { paddingTop: top + 12 }, column]}>
      <View style={styles.head}>
        <Avatar {...user} size={52} tone="ink" />
        <View style={styles.names}>
          <Text role="heading" numberOfLines={1} style={styles.name}>
            {user.name}
          </Text>
          <Text numberOfLines={1} style={styles.handle}>
            {user.nickname ? `@${user.nickname}` : user.email}
          </Text>
        </View>
      </View>

      <Row icon="bell" label="Уведомления" onPress={() => router.push('/notification-settings')} />
      <View style={styles.gap} />
      <Row
        icon="logout"
        label={signingOut ? 'Выходим…' : 'Выйти из аккаунта'}
        busy={signingOut}
        onPress={() => setAsksToSignOut(true)}
      />
      <Row icon="trash" label="Удалить аккаунт" danger onPress={() => router.push('/delete-account')} />

      <ActionSheet
        visible={asksToSignOut}
        onClose={() => setAsksToSignOut(false)}
        title="Выйти из аккаунта?"
        subtitle="Сессия на этом устройстве будет завершена."
        options={[{ icon: 'logout', label: 'Выйти', danger: true, onPress: leave }]}
      />
    </ScrollView>
  )
}

interface RowProps {
  icon: IconName
  label: string
  danger?: boolean
  busy?: boolean
  onPress: () => void
}

function Row({ icon, label, danger = false, busy = false, onPress }: RowProps) {
  const styles = useStyles()
  const theme = useTheme()
  const color = danger ? theme.danger : theme.ink
  return (
    <Pressable
      label={label}
      disabled={busy}
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <Icon name={icon} size={20} color={color} />
      <Text style={[styles.label, { color }]}>{label}</Text>
      {busy ? <ActivityIndicator color={color} /> : <Text style={[styles.chevron, { color }]}>›</Text>}
    </Pressable>
  )
}

const useStyles = themedStyles(theme => ({
  screen: { flex: 1, backgroundColor: theme.bg },
  content: { gap: 12, paddingHorizontal: 20, paddingBottom: 40 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 14, marginBottom: 12 },
  names: { flex: 1 },
  name: { fontFamily: Fonts.black, fontSize: Type.card, color: theme.ink },
  handle: { fontFamily: Fonts.regular, fontSize: Type.body, color: theme.muted },
  row: {
    minHeight: 52,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingVertical: 12,
    paddingHorizontal: 16,
    borderRadius: SHAPE.radiusField,
    borderWidth: SHAPE.borderWidth,
    borderColor: theme.line,
    backgroundColor: theme.surface,
  },
  pressed: { backgroundColor: theme.panel },
  label: { flex: 1, fontFamily: Fonts.bold, fontSize: Type.bodyStrong },
  chevron: { fontFamily: Fonts.bold, fontSize: Type.card, lineHeight: 20 },
  gap: { height: 12 },
}))
