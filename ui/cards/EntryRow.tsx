import { View } from 'react-native'

import { dotted } from '@/lib/text/dotted'

import { ForwardIcon } from '../icons/ForwardIcon'
import { Icon, type IconName } from '../icons/Icon'
import { RemoteImage } from '../photos/RemoteImage'
import { Pressable } from '../Pressable'
import { Text } from '../Text'
import { DIMMED, Fonts, outlinedCard, SHAPE, TEXT, themedStyles, Type, useTheme } from '../theme'

interface Props {
  title: string
  detail?: string | null
  detailLines?: number
  /** A small third line. */
  note?: string
  /** Spoken in place of the title; the other lines then follow as a hint. */
  spoken?: string
  /** Stands at the left. */
  icon?: IconName
  /** Puts a square there instead: the picture, or the icon where there is none. */
  cover?: { url?: string | null }
  /** Stands at the right. */
  mark?: 'forward' | 'edit'
  /** It is the one shown beside the list. */
  selected?: boolean
  onPress: () => void
}

/** A row that opens something with a page of its own: a community, a list, a place, an interest. */
export function EntryRow({
  title,
  detail,
  detailLines = 1,
  note,
  spoken,
  icon,
  cover,
  mark,
  selected,
  onPress,
}: Props) {
  const styles = useStyles()
  const { ink, muted, fillInk } = useTheme()
  const markColor = selected ? fillInk : muted
  const onFill = selected && styles.onFill
  return (
    <Pressable
      label={spoken ?? null}
      accessibilityHint={spoken && dotted(detail, note)}
      aria-selected={selected}
      onPress={onPress}
      style={({ pressed }) => [styles.row, selected && styles.selected, pressed && DIMMED]}
    >
      {icon &&
        (cover ? (
          <Square url={cover.url} icon={icon} />
        ) : (
          <Icon name={icon} size={20} color={selected ? fillInk : ink} />
        ))}
      <View style={styles.words}>
        <Text numberOfLines={detail ? 1 : 2} style={[styles.title, onFill]}>
          {title}
        </Text>
        {!!detail && (
          <Text numberOfLines={detailLines} style={[styles.detail, onFill]}>
            {detail}
          </Text>
        )}
        {!!note && (
          <Text numberOfLines={1} style={[styles.note, onFill]}>
            {note}
          </Text>
        )}
      </View>
      {mark === 'forward' && <ForwardIcon color={markColor} />}
      {mark === 'edit' && <Icon name="edit" size={16} color={markColor} />}
    </Pressable>
  )
}

function Square({ url, icon }: { url?: string | null; icon: IconName }) {
  const styles = useStyles()
  const { muted } = useTheme()
  const empty = (
    <View style={[styles.cover, styles.noCover]}>
      <Icon name={icon} size={20} color={muted} />
    </View>
  )
  return url ? <RemoteImage publicUrl={url} thumbWidth={192} style={styles.cover} fallback={empty} /> : empty
}

/** The `ItemSeparatorComponent` of a list of such rows. */
export const RowGap = () => <View style={{ height: 10 }} />

const useStyles = themedStyles(theme => ({
  row: {
    ...outlinedCard(theme),
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 12,
    backgroundColor: theme.surface,
  },
  selected: { backgroundColor: theme.fillStrong },
  cover: { ...outlinedCard(theme), width: 52, height: 52, borderRadius: SHAPE.radiusField },
  noCover: { alignItems: 'center', justifyContent: 'center', backgroundColor: theme.bg },
  words: { flex: 1, gap: 2 },
  title: { ...TEXT.plain(theme), lineHeight: 20 },
  detail: { fontFamily: Fonts.medium, fontSize: Type.label, lineHeight: 18, color: theme.muted },
  note: { fontFamily: Fonts.medium, fontSize: Type.micro, lineHeight: 15, color: theme.muted },
  onFill: { color: theme.fillInk },
}))
