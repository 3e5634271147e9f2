import { StyleSheet } from 'react-native'

import type { Activity } from '@/lib/records'
import { Screen } from '@/ui/screen/Screen'
import { KeepRoom } from '@/ui/states/KeepRoom'
import { StateBlock } from '@/ui/states/StateBlock'

import { ActionTile } from '../joining/ActionTile'
import { billsTile, useIsOnBill } from '../joining/ownBills'
import { FeedLink } from './FeedLink'
import { TopBar } from './TopBar'

interface Props {
  /** As it was before. */
  activity: Activity
  asPane: boolean
}

/** A meeting for the invited has closed behind the viewer, but for the bills that they are on. */
export function LeftMeeting({ activity, asPane }: Props) {
  const isOnBill = useIsOnBill({ ...activity, myMembershipStatus: 'left' }, false)
  return (
    <Screen header={<TopBar asPane={asPane} />}>
      <StateBlock title="Вы вышли из встречи" body="Её видят только приглашённые.">
        <FeedLink label="К неделе" asPane={asPane} />
        <KeepRoom until={isOnBill} style={styles.bills}>
          <ActionTile {...billsTile(activity)} />
        </KeepRoom>
      </StateBlock>
    </Screen>
  )
}

const styles = StyleSheet.create({ bills: { flexDirection: 'row', minWidth: 160 } })
