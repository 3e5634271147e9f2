/*
 * Shows the avatar, the name and the handle as one pressable area that leads to the profile
 * editor, with buttons for inviting friends and for settings beside it. It keeps no state: the
 * content comes from the given user, and a press only navigates.
 */
import { router } from 'expo-router'
import { View } from 'react-native'

import { handleOf } from '@/lib/people/person'
import type { User } from '@/lib/records'
import { RoundButton } from '@/ui/buttons/RoundButton'
import { Avatar } from '@/ui/faces/Avatar'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { DIMMED, TEXT, themedStyles } from '@/ui/theme'

/** The head of the tab: who is signed in. */
export function Identity({ user }: { user: User }) {
  const styles = useStyles()
  // The email steps in only when handleOf gives null or undefined. If neither exists, the second
  // line is left out and the spoken label is the name alone, without a trailing comma.
  const handle = handleOf(user) ?? user.email
  return (
    <View style={styles.row}>
      <Pressable
        label={[user.name, handle].filter(Boolean).join(', ')}
        accessibilityHint="Открывает правку профиля"
        onPress={() => router.navigate('/profile/edit')}
        style={({ pressed }) => [styles.person, pressed && DIMMED]}
      >
        <Avatar {...user} size={52} tone="ink" />
        <View style={styles.names}>
          <Text balanced numberOfLines={2} style={styles.name}>
            {user.name}
          </Text>
          {!!handle && (
            <Text numberOfLines={1} style={styles.handle}>
              {handle}
            </Text>
          )}
        </View>
      </Pressable>
      <RoundButton icon="users" label="Позвать друзей" onPress={() => router.navigate('/invite')} />
      <RoundButton icon="gear" label="Настройки" onPress={() => router.navigate('/settings')} />
    </View>
  )
}

/**
 * The flex on both person and names gives the text the width that the avatar and the buttons leave
 * over.
 */
const useStyles = themedStyles(theme => ({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  person: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 12 },
  names: { flex: 1 },
  name: TEXT.cardTitle(theme),
  handle: TEXT.detail(theme),
}))
