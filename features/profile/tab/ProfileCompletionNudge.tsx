/*
 * Shows a strip naming the gaps in the profile, or nothing when there are none or the reminder is
 * snoozed. The time of the last snooze comes from the cache, the rules in gaps decide from it, and
 * putting the strip away updates both the loaded value and the cache.
 */
import { router } from 'expo-router'
import { View } from 'react-native'

import { useLoad } from '@/lib/async/useLoad'
import type { User } from '@/lib/records'
import { cacheGet, cacheSet } from '@/lib/storage/cache'
import { IconButton } from '@/ui/buttons/IconButton'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { DIMMED, outlinedCard, TEXT, themedStyles } from '@/ui/theme'

import { gapsSentence, nudgeVisible, profileGaps } from './gaps'

const SNOOZE_KEY = 'profile-nudge-snoozed-at'

/**
 * Anything but a number in the cache counts as never snoozed. The clock is read here and not while
 * rendering, so each render compares the same two times.
 */
async function readSnooze() {
  const stored = await cacheGet<unknown>(SNOOZE_KEY)
  return { at: typeof stored === 'number' ? stored : null, checkedAt: Date.now() }
}

/** Names what the profile lacks, unless the user has lately put it away. */
export function ProfileCompletionNudge({ user }: { user: User }) {
  const styles = useStyles()
  const { data: snooze, set: setSnooze } = useLoad(readSnooze, [])
  const gaps = profileGaps(user)
  // Until the cache has been read there is no snooze value and nothing is drawn, so a snoozed
  // strip doesn't flash up first.
  if (!snooze || !nudgeVisible(gaps, snooze.at, snooze.checkedAt)) return null

  const putAway = () => {
    const now = Date.now()
    // Equal times give an age of 0, less than SNOOZE_MS, so the strip goes without waiting for the
    // cache.
    setSnooze({ at: now, checkedAt: now })
    void cacheSet(SNOOZE_KEY, now)
  }
  return (
    <View style={styles.strip}>
      <Pressable
        label={null}
        accessibilityHint="Открывает правку профиля"
        onPress={() => router.navigate('/profile/edit?more=1')}
        style={({ pressed }) => [styles.words, pressed && DIMMED]}
      >
        <Text style={styles.title}>Дозаполните профиль</Text>
        <Text numberOfLines={2} style={styles.sentence}>
          {gapsSentence(gaps)}
        </Text>
      </Pressable>
      <IconButton muted icon="close" size={18} label="Не сейчас" onPress={putAway} style={styles.close} />
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  strip: { ...outlinedCard(theme), flexDirection: 'row', alignItems: 'center' },
  words: { flex: 1, paddingVertical: 10, paddingLeft: 16 },
  title: TEXT.strong(theme),
  sentence: TEXT.hint(theme),
  close: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
}))
