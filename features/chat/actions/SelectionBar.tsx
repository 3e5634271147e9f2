/** What takes the place of a conversation's header and composer while messages are selected, and the tick beside each. */
import { View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { IconButton } from '@/ui/buttons/IconButton'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { Icon } from '@/ui/icons/Icon'
import type { MenuAction } from '@/ui/messages/MessageMenu'
import { FONT_SCALE_CAP, Text } from '@/ui/Text'
import { outlinedPill, SHAPE, TEXT, themedStyles, useTheme } from '@/ui/theme'

import { headerBar } from '../screen/ChatHeader'
import { ACTIONS } from './offeredActions'

/**
 * The caller supplies minHeight, so the bar can be as tall as the header it replaces and the
 * messages do not jump when selection begins.
 */
interface HeaderProps {
  count: number
  actions: MenuAction[]
  onClose: () => void
  minHeight: number
}

/**
 * The count is a live region: a screen reader announces each change while its focus stays on the
 * messages being ticked. Actions are keyed by label, so no two of them may share one.
 */
export function SelectionHeader({ count, actions, onClose, minHeight }: HeaderProps) {
  const styles = useStyles()
  const { top } = useSafeAreaInsets()
  return (
    <View style={[styles.header, { minHeight, paddingTop: top + 6 }]}>
      <IconButton icon="close" size={24} label="Снять выделение" onPress={onClose} />
      <Text role="heading" aria-live="polite" style={styles.count}>
        Выбрано {count}
      </Text>
      <View style={styles.actions}>
        {actions.map(action => (
          <IconButton key={action.label} {...action} />
        ))}
      </View>
    </View>
  )
}

/**
 * Leaving out onReply removes the reply button, while forwarding has to be provided. The caller
 * also passes the bottom padding, as this bar adds no safe area of its own.
 */
interface FooterProps {
  onReply?: () => void
  onForward: () => void
  paddingBottom: number
}

export function SelectionFooter({ onReply, onForward, paddingBottom }: FooterProps) {
  const styles = useStyles()
  const { ink } = useTheme()
  // Takes the icon and label from the shared ACTIONS and the handler from the props, so the
  // wording stays the same wherever these actions are offered. It is called as a plain function: a
  // component defined in here would be a new type on each render, and its buttons would be mounted
  // anew.
  const renderButton = ({ icon, label }: Omit<MenuAction, 'onPress'>, onPress: () => void) => (
    <SecondaryAction
      grow
      size="sm"
      label={label}
      maxFontSizeMultiplier={FONT_SCALE_CAP}
      left={<Icon name={icon} size={18} color={ink} />}
      onPress={onPress}
      style={styles.button}
    />
  )
  return (
    <View style={[styles.footer, { paddingBottom }]}>
      {onReply && renderButton(ACTIONS.reply, onReply)}
      {renderButton(ACTIONS.forward, onForward)}
    </View>
  )
}

/**
 * The circle is drawn for an unselected message too, at the same 22 by 22 points, so ticking it
 * does not shift the message beside it. Only the fill and the check mark come and go.
 */
export function SelectionMark({ on }: { on: boolean }) {
  const styles = useStyles()
  const { fillInk } = useTheme()
  return (
    <View style={[styles.mark, on && styles.markOn]}>
      {on && <Icon name="check" size={14} strokeWidth={2.6} color={fillInk} />}
    </View>
  )
}

/**
 * Shared styles are spread first, so the values after them win; markOn likewise follows mark in
 * the style array to replace its background. The footer's buttons give up their side padding to
 * leave more width for an icon and a label.
 */
const useStyles = themedStyles(theme => ({
  // In the place of a taller header, all stands where its back button did.
  header: { ...headerBar(theme), flexWrap: 'wrap' },
  count: { ...TEXT.title(theme), flex: 1 },
  actions: { minHeight: 40, flexDirection: 'row', alignItems: 'center', gap: 18 },
  footer: {
    flexDirection: 'row',
    gap: 10,
    paddingTop: 10,
    paddingHorizontal: 16,
    borderTopWidth: SHAPE.borderWidth,
    borderTopColor: theme.line,
  },
  button: { minHeight: 48, paddingHorizontal: 0 },
  mark: { ...outlinedPill(theme), width: 22, height: 22, alignItems: 'center', justifyContent: 'center' },
  markOn: { backgroundColor: theme.fillStrong },
}))
