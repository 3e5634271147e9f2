/*
 * Tells the user whether the others see them and offers the matching controls. The caller's kind
 * picks the form: nothing, a short block with a stop button, or the full row with a toggle. The
 * texts and controls all follow from the sharing object, and each press goes back through its
 * switchTo or extend; the row keeps no state.
 */
import { View } from 'react-native'

import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { TextLink } from '@/ui/buttons/TextLink'
import { Toggle } from '@/ui/choices/Toggle'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { canExtendSharing, type SharingRowKind } from './rules'
import { sharingUntilLabel } from './texts'
import type { Sharing } from './useSharing'

/**
 * Both the visible title and the toggle's accessibility label, so the two can't drift apart.
 */
const SHOW_ME = 'Показывать меня участникам'
const STILL_SEEN = 'Вас всё ещё видно участникам'
const STOP = 'Перестать показывать'

interface Props {
  kind: SharingRowKind
  sharing: Sharing
  now: number
}

/** Whether the others see the user, and the way to change that. */
export function SharingRow({
  kind,
  sharing: { isOn, isAnnounced, isSeenElsewhere, closesAt, canSwitch, switchTo, extend },
  now,
}: Props) {
  const styles = useStyles()
  // Sharing that is on but not yet announced overrides the given text, as the others see nothing
  // so far. Otherwise the end time is added if there is one.
  const seen = (text: string) => {
    if (isOn && !isAnnounced) return 'Участники вас пока не видят'
    return closesAt ? `${text} ${sharingUntilLabel(closesAt, now)}` : text
  }
  // Also serves sharing from another device, where the toggle here is already off and can't be
  // used to stop it.
  const stop = () => switchTo(false)

  if (kind === 'none') return null
  if (kind === 'stop') {
    return (
      <View style={styles.stop}>
        <Text style={styles.title}>{seen(STILL_SEEN)}</Text>
        <SecondaryAction label={STOP} onPress={stop} />
      </View>
    )
  }
  // The toggle shows this device alone. When the user is seen through another one, it stays off,
  // the text says that they are still seen, and a separate link offers the stop. Extending is
  // offered only for sharing that is on here.
  return (
    <View style={styles.block}>
      <View style={styles.row}>
        <View style={styles.texts}>
          <Text style={styles.title}>{SHOW_ME}</Text>
          <Text aria-live="polite" style={styles.state}>
            {isOn ? seen('Видно участникам') : isSeenElsewhere ? STILL_SEEN : 'Сейчас вас не видно'}
          </Text>
        </View>
        <Toggle accessibilityLabel={SHOW_ME} value={isOn} disabled={!canSwitch} onValueChange={switchTo} />
      </View>
      <Text style={styles.hint}>Участников вы видите в любом случае. Себя показываете только по своему решению.</Text>
      {isSeenElsewhere && <TextLink underlined label={STOP} onPress={stop} style={styles.link} />}
      {isOn && canExtendSharing(closesAt, now) && (
        <TextLink underlined label="Продлить на 2 часа" onPress={extend} style={styles.link} />
      )}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  stop: { gap: 10 },
  block: { gap: 6 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  texts: { flex: 1 },
  title: TEXT.strong(theme),
  state: TEXT.smallLabel(theme),
  hint: TEXT.hint(theme),
  link: { alignSelf: 'flex-start' },
}))
