import { router } from 'expo-router'
import { StyleSheet } from 'react-native'

import { mayGatherAgain, repeatHref } from '@/lib/activities/after/recaps'
import { getActivity } from '@/lib/activities/api'
import { openActivity } from '@/lib/activities/openActivity'
import { isOrganising } from '@/lib/activities/roster'
import { useLoad } from '@/lib/async/useLoad'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { BottomBar } from '@/ui/screen/BottomBar'

/** Once everybody has paid: the way back to the meeting, and for those who ran it the way to another one. */
export function SettledBar({ activityId }: { activityId: string }) {
  const { data: activity } = useLoad(() => getActivity(activityId), [activityId])
  return (
    <BottomBar style={styles.bar}>
      <SecondaryAction
        size="lg"
        grow={!activity || !isOrganising(activity)}
        label="К встрече ›"
        onPress={() => openActivity({ id: activityId })}
      />
      {activity && mayGatherAgain(activity) && (
        <PrimaryAction
          size="lg"
          grow
          label="Собрать снова"
          onPress={() => router.push(repeatHref(activityId))}
          style={styles.again}
        />
      )}
    </BottomBar>
  )
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', flexWrap: 'wrap' },
  // In large type it goes beneath the other button: beside it its words broke apart.
  again: { minWidth: 120 },
})
