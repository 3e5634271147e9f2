import { router } from 'expo-router'
import { StyleSheet } from 'react-native'

import { getActivity } from '@/features/activity/api'
import { useLoad } from '@/lib/async/useLoad'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { BottomBar } from '@/ui/screen/BottomBar'

const HOSTING_ROLES = ['owner', 'admin', 'organizer']

/** Once everybody has paid: the way back to the meeting, and for those who ran it the way to another one. */
export function SettledBar({ activityId }: { activityId: string }) {
  const { data: activity } = useLoad(() => getActivity(activityId), [activityId])
  const isHosting = HOSTING_ROLES.includes(activity?.myRole ?? '')
  const route = encodeURIComponent(activityId)
  return (
    <BottomBar style={styles.bar}>
      <SecondaryAction
        size="lg"
        grow={!isHosting}
        label="К встрече ›"
        onPress={() => router.push(`/activity/${route}`)}
      />
      {isHosting && activity?.type !== 'trip' && (
        <PrimaryAction size="lg" grow label="Собрать снова" onPress={() => router.push(`/create?repeatOf=${route}`)} />
      )}
    </BottomBar>
  )
}

const styles = StyleSheet.create({ bar: { flexDirection: 'row' } })
