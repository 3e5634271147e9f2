/*
 * Draws one pressable card that opens the debrief route for the activity. The pill looks like a
 * button but has no press handler of its own: the card takes the tap.
 */
import { useRouter } from 'expo-router'
import { View } from 'react-native'

import { nounsOf } from '@/lib/activities/rules'
import type { Activity } from '@/lib/records'
import { PressableCard } from '@/ui/cards/PressableCard'
import { Text } from '@/ui/Text'
import { SHAPE, TEXT, themedStyles } from '@/ui/theme'

/** Invites to look back on a past activity. */
export function ActivityDebriefCard({ activity }: { activity: Activity }) {
  const styles = useStyles()
  // The id is encoded because it becomes part of a path: a slash in it would otherwise split into
  // two segments.
  const router = useRouter()
  return (
    <PressableCard
      label={null}
      onPress={() => router.push(`/debrief/${encodeURIComponent(activity.id)}`)}
      style={styles.card}
    >
      <Text style={styles.title}>{`Разобрать ${nounsOf(activity.type).accusative}`}</Text>
      <View style={styles.pill}>
        <Text style={styles.pillLabel}>Открыть</Text>
      </View>
    </PressableCard>
  )
}

/**
 * The title's flex takes the free width, which pushes the pill to the far edge and wraps a long
 * title before it.
 */
const useStyles = themedStyles(theme => ({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 16,
  },
  title: { ...TEXT.strong(theme), flex: 1 },
  pill: { paddingVertical: 6, paddingHorizontal: 14, borderRadius: SHAPE.radiusPill, backgroundColor: theme.btn },
  pillLabel: { ...TEXT.smallLabel(theme), color: theme.btnInk },
}))
