/*
 * Draws the dark strip with the way back, the time and a single line on the meeting, and sets the
 * status bar to match. It only shows what it is given, and the activity may still be loading.
 */
import { View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import type { Activity } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { BackButton } from '@/ui/buttons/BackButton'
import { useScreenStatusBar } from '@/ui/screen/statusBar'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

interface Props {
  time: string
  activity?: Activity
  onBack: () => void
}

/** The dark top of the check-in: when, what and where. */
export function CheckinStrip({ time, activity, onBack }: Props) {
  const styles = useStyles()
  // The inset goes into the padding, so the dark colour reaches the screen's top edge while the
  // content stays clear of the status bar.
  const { top } = useSafeAreaInsets()
  useScreenStatusBar('ink')
  // The place is cut at its first comma: «Парк, северный вход» becomes «Парк».
  return (
    <View style={[styles.strip, { paddingTop: top + 6 }]}>
      <BackButton onPress={onBack} style={styles.back} />
      <Text style={styles.time}>{time}</Text>
      <Text numberOfLines={1} style={styles.meeting}>
        {dotted(activity?.title, activity?.place?.split(',')[0])}
      </Text>
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  strip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 20,
    paddingBottom: 10,
    backgroundColor: theme.ink,
  },
  back: { boxShadow: [], outlineColor: theme.bg },
  time: { ...TEXT.smallLabel(theme), color: theme.bg },
  meeting: { ...TEXT.meta(theme), flex: 1, textAlign: 'right', color: theme.bg },
}))
