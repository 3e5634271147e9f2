/*
 * Shows a small pill with the text that heardBadge makes from the player's state for this post and
 * its stored progress, and renders nothing when there is no text.
 */
import { View } from 'react-native'

import { Icon } from '@/ui/icons/Icon'
import { Text } from '@/ui/Text'
import { outlinedPill, TEXT, themedStyles, useTheme } from '@/ui/theme'

import { useAudioOf } from '../player/playback'
import { useNewsProgress } from '../player/progress'
import { heardBadge } from '../player/texts'

/** How far a post has been heard. */
export function HeardBadge({ id }: { id: string }) {
  const styles = useStyles()
  const { fillInk } = useTheme()
  const audio = useAudioOf(id)
  const heard = useNewsProgress(id)
  const text = heardBadge({ audio, heard })
  if (!text) return null
  // While the player holds the post, the stored "done" is set aside, so a finished post that is
  // being replayed loses the check and the filled look until the player lets it go.
  const isDone = !audio && !!heard?.done
  return (
    <View style={[styles.badge, isDone && styles.done]}>
      {isDone && <Icon name="check" size={13} strokeWidth={3} color={fillInk} />}
      <Text style={[styles.text, isDone && { color: fillInk }]}>{text}</Text>
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  badge: {
    ...outlinedPill(theme),
    alignSelf: 'flex-start',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingVertical: 3,
    paddingHorizontal: 10,
  },
  done: { backgroundColor: theme.fillStrong },
  text: TEXT.badge(theme),
}))
