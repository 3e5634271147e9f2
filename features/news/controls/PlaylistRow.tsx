/*
 * Draws one post of the playlist: a large area that plays it, and tools that move it up, move it
 * down or remove it. Each row reads its own audio and listening progress by the post's id, and
 * passes changes to the player instead of keeping a copy. The new order comes back through the
 * `index` and `total` that the list gives it.
 */
import { ActivityIndicator, View } from 'react-native'

import { dotted } from '@/lib/text/dotted'
import { Icon, type IconName } from '@/ui/icons/Icon'
import { Pressable, type PressableProps } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { DIMMED, SHAPE, TEXT, themedStyles, useTheme } from '@/ui/theme'

import { notifyListenFailure, playFromQueue } from '../player/engine'
import { useAudioOf } from '../player/playback'
import { moveInQueue, removeFromQueue } from '../player/playlist'
import { useNewsProgress } from '../player/progress'
import type { NewsQueueItem } from '../player/queue'
import { rowStatus } from '../player/texts'
import { Artwork } from './Artwork'

interface Props {
  item: NewsQueueItem
  /**
   * Counts from 0. It is used only to switch off the arrow that leads out of the list: in a
   * playlist of one, 0 is both first and last, so both arrows are off.
   */
  index: number
  total: number
}

export function PlaylistRow({ item, index, total }: Props) {
  const styles = useStyles()
  const theme = useTheme()
  const { id, meta } = item
  // Empty unless this is the loaded post, so below it also serves as the test for the highlighted
  // row.
  const audio = useAudioOf(id)
  const heard = useNewsProgress(id)
  // The loaded row lies on the strong fill, so its text and icons need the ink made for that.
  const color = audio ? theme.fillInk : theme.ink
  // Shown under the title and also read out as the hint of the play area. The spinner beside it is
  // for a queued post that is loading but is not the loaded one.
  const status = dotted(meta.source, rowStatus({ audio, heard, item }))
  return (
    <View role="listitem" style={[styles.row, audio && styles.loaded]}>
      <Pressable
        label={`Воспроизвести: ${meta.title}`}
        accessibilityHint={status}
        onPress={() => void playFromQueue(id).catch(notifyListenFailure)}
        style={({ pressed }) => [styles.main, pressed && DIMMED]}
      >
        <Artwork url={meta.artworkUrl} size={44} />
        <View style={styles.texts}>
          <Text numberOfLines={2} style={[styles.title, { color }]}>
            {meta.title}
          </Text>
          <View style={styles.statusLine}>
            {item.status === 'loading' && !audio && <ActivityIndicator aria-hidden color={theme.muted} />}
            <Text style={[styles.status, audio && { color }]}>{status}</Text>
          </View>
        </View>
      </Pressable>
      <Tool
        icon="chevronUp"
        label="Выше"
        accessibilityHint={meta.title}
        color={color}
        disabled={index === 0}
        onPress={() => moveInQueue(id, -1)}
      />
      <Tool
        icon="chevronDown"
        label="Ниже"
        accessibilityHint={meta.title}
        color={color}
        disabled={index === total - 1}
        onPress={() => moveInQueue(id, 1)}
      />
      <Tool
        icon="trash"
        label={`Убрать из плейлиста: ${meta.title}`}
        color={color}
        onPress={() => removeFromQueue(id)}
      />
    </View>
  )
}

/**
 * One icon button of a row. Its `style` comes after the spread, so a style passed in from outside
 * would be replaced, while the label, `disabled` and `onPress` go through.
 */
function Tool({ icon, color, ...pressable }: PressableProps & { icon: IconName; color: string }) {
  const styles = useStyles()
  return (
    <Pressable
      {...pressable}
      style={({ pressed }) => [styles.tool, pressed && DIMMED, pressable.disabled && styles.off]}
    >
      <Icon name={icon} size={18} color={color} />
    </Pressable>
  )
}

/**
 * The three tools take 34 each, 102 in all, and the play area gets the rest of the width. Their
 * height of 44 equals that of the artwork.
 */
const useStyles = themedStyles(theme => ({
  row: { flexDirection: 'row', alignItems: 'center', padding: 8, paddingRight: 2, borderRadius: SHAPE.radiusField },
  loaded: { backgroundColor: theme.fillStrong },
  main: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 10 },
  texts: { flex: 1, gap: 2 },
  title: TEXT.label(theme),
  statusLine: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  status: { ...TEXT.caption(theme), flexShrink: 1 },
  tool: { width: 34, height: 44, alignItems: 'center', justifyContent: 'center' },
  off: { opacity: 0.3 },
}))
