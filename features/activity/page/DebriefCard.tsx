import { useRouter } from 'expo-router'
import { View } from 'react-native'

import type { Activity } from '@/lib/records'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { Fonts, PRESSED, raisedCard, SHAPE, themedStyles, Type } from '@/ui/theme'

import { nounsOf } from '../activityRules'

/** Invites to look back on a past activity. */
export function DebriefCard({ activity }: { activity: Activity }) {
  const styles = useStyles()
  const router = useRouter()
  const label = `Разобрать ${nounsOf(activity.type).accusative}`
  return (
    <Pressable
      label={label}
      onPress={() => router.push(`/debrief/${encodeURIComponent(activity.id)}`)}
      style={({ pressed }) => [styles.card, pressed && PRESSED]}
    >
      <Text style={styles.title}>{label}</Text>
      <View style={styles.pill}>
        <Text style={styles.pillLabel}>Открыть</Text>
      </View>
    </Pressable>
  )
}

const useStyles = themedStyles(theme => ({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 14,
    ...raisedCard(theme),
  },
  title: { flex: 1, fontFamily: Fonts.bold, fontSize: Type.bodyStrong, color: theme.ink },
  pill: { paddingVertical: 6, paddingHorizontal: 14, borderRadius: SHAPE.radiusPill, backgroundColor: theme.btn },
  pillLabel: { fontFamily: Fonts.bold, fontSize: Type.label, color: theme.btnInk },
}))
