/** The last tab: who is signed in, and what belongs to the account. */
import { useRouter } from 'expo-router'
import { useState } from 'react'
import { View } from 'react-native'

import { useAuth } from '@/lib/account/session'
import { Screen } from '@/ui/screen/Screen'
import { ScrollBody } from '@/ui/screen/ScrollBody'
import { ActionSheet } from '@/ui/sheets/ActionSheet'
import { Avatar } from '@/ui/faces/Avatar'
import { Icon, type IconName } from '@/ui/Icon'
import { Pressable } from '@/ui/Pressable'
import { Spinner } from '@/ui/states/Spinner'
import { Text } from '@/ui/Text'
import { Fonts, SHAPE, TEXT, themedStyles, Type, useTheme } from '@/ui/theme'

/**
 * Shows the signed-in user and the rows of the account. Signing out takes two steps: the row only
 * opens the sheet, and the option in the sheet calls `leave`.
 */
export function ProfileScreen() {
  const styles = useStyles()
  const router = useRouter()
  const { user, signOut } = useAuth()
  // Separate from `signingOut`: this one is about the question being on screen, the other about
  // the work that follows the answer.
  const [asksToSignOut, setAsksToSignOut] = useState(false)
  const [signingOut, setSigningOut] = useState(false)
  // Without a user there is nothing to show. The check has to stay below the hooks: React needs
  // the same hooks in the same order on each render, also on the one after the user has gone.
  if (!user) return null

  // The flag is set before the call, so the row shows its spinner and takes no further press while
  // `signOut` is under way.
  const leave = () => {
    setSigningOut(true)
    void signOut()
  }
  // The user's fields are spread into the avatar first, so the `size` and `tone` written after
  // them win over fields of the same name. The second line shows the nickname with an @, or the
  // email address if there is no nickname.
  return (
    <Screen tab>
      <ScrollBody style={styles.content}>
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
      </ScrollBody>
      <ActionSheet
        visible={asksToSignOut}
        onClose={() => setAsksToSignOut(false)}
        title="Выйти из аккаунта?"
        subtitle="Сессия на этом устройстве будет завершена."
        options={[{ icon: 'logout', label: 'Выйти', danger: true, onPress: leave }]}
      />
    </Screen>
  )
}

interface RowProps {
  icon: IconName
  label: string
  /**
   * Colours the icon, the label and the chevron alike; it changes nothing about what a press does.
   */
  danger?: boolean
  /**
   * Blocks the press and puts a spinner in the chevron's place.
   */
  busy?: boolean
  onPress: () => void
}

/**
 * One line of the menu. The visible label is also the label of the pressable, so a text that
 * changes, as during signing out, changes both.
 */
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
      {busy ? <Spinner tone="ink" /> : <Text style={[styles.chevron, { color }]}>›</Text>}
    </Pressable>
  )
}

/**
 * Shared by the screen and its rows. The spacer `gap` is itself a child of the content, which puts
 * 12 between its children: the rows around it stand 12 + 12 + 12 = 36 apart, the other rows 12. In
 * the same way the head's margin makes 24 below it. `minHeight` lets a row grow with larger type.
 */
const useStyles = themedStyles(theme => ({
  content: { gap: 12, paddingTop: 12, paddingBottom: 40 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 14, marginBottom: 12 },
  names: { flex: 1 },
  name: TEXT.cardTitle(theme),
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
