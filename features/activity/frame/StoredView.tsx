/*
 * Lays out a meeting from the record it is handed, under a warning that time and place may have
 * changed. It loads nothing itself: the button runs the caller's refresh, and the blocks below all
 * draw from the same record.
 */
import { useBusy } from '@/lib/async/useBusy'
import type { Activity } from '@/lib/records'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { Screen } from '@/ui/screen/Screen'
import { ScrollBody } from '@/ui/screen/ScrollBody'
import { LiveRegion } from '@/ui/states/LiveRegion'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles, WORDS_AND_BUTTON } from '@/ui/theme'

import { WayIn } from '../after/WayIn'
import { HostWords } from '../introduction/HostWords'
import { PageHead } from '../introduction/PageHead'
import { TopBar } from './TopBar'

interface Props {
  activity: Activity
  /**
   * The caller has judged by this same moment that the meeting is still on, so the head speaks of
   * the same time.
   */
  now: number
  asPane: boolean
  /**
   * Runs inside whileRefreshing, whose mark shows the button as loading.
   */
  onRefresh: () => Promise<void>
}

/** How to get to one's own meeting, as the device has kept it. To read only: nobody may answer for a time that was moved. */
export function StoredView({ activity, now, asPane, onRefresh }: Props) {
  const styles = useStyles()
  const [refreshing, whileRefreshing] = useBusy()
  return (
    <Screen header={<TopBar asPane={asPane} />}>
      <ScrollBody style={styles.column}>
        <LiveRegion role="alert" style={styles.notice}>
          <Text style={styles.words}>Время и место могли измениться</Text>
          <SecondaryAction size="sm" label="Обновить" loading={refreshing} onPress={() => whileRefreshing(onRefresh)} />
        </LiveRegion>
        <PageHead plain activity={activity} now={now} />
        <WayIn activity={activity} />
        <HostWords activity={activity} />
      </ScrollBody>
    </Screen>
  )
}

/**
 * The words take the width that the button leaves, but ask for at least 150; rowGap matters once
 * the two stand on separate lines.
 */
const useStyles = themedStyles(theme => ({
  column: { gap: 14 },
  notice: { ...WORDS_AND_BUTTON, columnGap: 12, rowGap: 6 },
  words: { ...TEXT.body(theme), flex: 1, minWidth: 150 },
}))
