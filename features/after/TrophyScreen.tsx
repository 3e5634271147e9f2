/*
 * Shows one meeting's recap as a picture that can be sent to a chat, with a way to gather the
 * group again where that is allowed. Three loads run side by side from the same id: the summary
 * and the activity decide whether the page can be drawn, while the roster only adds to the
 * picture. Until both of the first two have data, the body is a spinner or a retry card. After
 * that the picture, its note and the footer buttons appear together.
 */
import { useRouter } from 'expo-router'

import { getShareSummary, mayGatherAgain, repeatHref } from '@/lib/activities/after/recaps'
import { shareSummary } from '@/lib/activities/after/shareSummary'
import { getActivity } from '@/lib/activities/api'
import { loadRoster } from '@/lib/activities/roster'
import { useLoad } from '@/lib/async/useLoad'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { BackBar } from '@/ui/screen/BackBar'
import { BottomBar } from '@/ui/screen/BottomBar'
import { Screen } from '@/ui/screen/Screen'
import { ScrollBody } from '@/ui/screen/ScrollBody'
import { BigState } from '@/ui/states/BigState'
import { Spinner } from '@/ui/states/Spinner'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { Picture } from './trophy/Picture'

/** A past meeting as a picture for a chat. */
export function TrophyScreen({ id }: { id: string }) {
  const styles = useStyles()
  const router = useRouter()
  const summary = useLoad(() => getShareSummary(id), [id])
  const activity = useLoad(() => getActivity(id), [id])
  // The roster is left out of the guard below: while it loads, or after it has failed, the picture
  // gets an empty list and the page still shows.
  const members = useLoad(() => loadRoster(id), [id])
  const header = <BackBar title="Картинка для чата" />

  // Data is tested rather than the load state, so the code after this return can rely on both
  // values. If one load has failed while the other still runs, the spinner stays. The retry card
  // comes once neither is loading, and its action repeats all three loads, the roster included.
  if (!summary.data || !activity.data) {
    return (
      <Screen header={header}>
        {summary.state === 'loading' || activity.state === 'loading' ? (
          <Spinner fill tone="ink" />
        ) : (
          <BigState
            title="Итог пока не собрался"
            body="Он появляется, когда встреча закончилась. Проверьте связь и повторите."
            action="Повторить"
            onAction={() => Promise.all([summary, activity, members].map(load => load.retry()))}
          />
        )}
      </Screen>
    )
  }
  return (
    <Screen
      header={header}
      footer={
        <BottomBar>
          <PrimaryAction size="lg" label="Поделиться в чат" onPress={() => shareSummary(summary.data)} />
          {mayGatherAgain(activity.data) && (
            <SecondaryAction size="lg" label="Собрать снова" onPress={() => router.push(repeatHref(id))} />
          )}
        </BottomBar>
      }
    >
      <ScrollBody showsVerticalScrollIndicator={false} style={styles.body}>
        <Picture activity={activity.data} summary={summary.data} members={members.data ?? []} />
        <Text style={styles.note}>
          На картинке только инициалы, без фото. Цитата — из разборов, где гость разрешил её показывать, и без имени
          автора. Оценки ниже 4 не показываются.
        </Text>
      </ScrollBody>
    </Screen>
  )
}

const useStyles = themedStyles(theme => ({
  body: { gap: 20 },
  note: TEXT.hint(theme),
}))
