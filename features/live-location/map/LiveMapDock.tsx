/*
 * Chooses the buttons under the live map from the meeting's status, the current error and whether
 * the meeting is past. The dock only supplies the bar; Buttons returns at the first case that
 * holds, so the order of its checks decides what is shown when several hold at once.
 */
import { router } from 'expo-router'
import { View } from 'react-native'

import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { BottomBar } from '@/ui/screen/BottomBar'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import type { Actions } from './useActions'
import type { LiveMapData } from './useLiveMap'

interface Props {
  id: string
  map: Pick<LiveMapData, 'activity' | 'error' | 'isHost' | 'pollAgain'>
  actions: Actions
  isPast: boolean
}

/** The next thing to do: as a rule, to say where one is. */
export function LiveMapDock(props: Props) {
  return (
    <BottomBar>
      <Buttons {...props} />
    </BottomBar>
  )
}

function Buttons({ id, map: { activity, error, isHost, pollAgain }, actions, isPast }: Props) {
  const styles = useStyles()
  const { busy } = actions
  // Not one step back: many come from the map of all meetings.
  const openMeeting = () => router.dismissTo({ pathname: '/activity/[id]', params: { id } })
  const wayBack = <SecondaryAction label="К встрече" onPress={openMeeting} />
  // Shared by the two endings, cancelled and past: a line of text that takes the free width, with
  // the way back beside it.
  const ended = (text: string) => (
    <View style={styles.row}>
      <Text style={styles.ended}>{text}</Text>
      {wayBack}
    </View>
  )

  // Comes before the errors, so a cancelled meeting is named as such even when there is an error
  // as well.
  if (activity?.status === 'cancelled') return ended('Встречу отменили')
  if (error?.retry) return <SecondaryAction label="Повторить" onPress={pollAgain} />
  if (error?.kind === 'tracking-off' && isHost) {
    return <PrimaryAction label="Включить отслеживание" loading={busy === 'ask'} onPress={actions.enableTracking} />
  }
  // Reached by errors that can't be retried, including switched-off tracking for anyone but the
  // host.
  if (error) return wayBack
  if (isPast) return ended('Встреча прошла')
  return (
    <View style={styles.row}>
      <PrimaryAction grow label="Я на месте" loading={busy === 'here'} onPress={actions.sayHere} />
      <SecondaryAction grow label="Я в пути" disabled={!!busy} onPress={actions.sayOnMyWay} />
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  ended: { ...TEXT.strong(theme), flex: 1 },
}))
