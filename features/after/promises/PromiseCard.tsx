/*
 * Shows one promise group in full: who promised whom, at which meeting, who wrote it down and how
 * it stands. While it is pending, `Actions` adds the buttons that close, decline or remove it. The
 * card never changes the group itself: an action goes to the service through `closePromise` or
 * `removePromise`, then `onChanged` loads the list again and the new state arrives as props.
 */
import { View } from 'react-native'

import type { PromiseGroup } from '@/lib/activities/after/debriefs'
import { openActivity } from '@/lib/activities/openActivity'
import { useBusy } from '@/lib/async/useBusy'
import { useToday } from '@/lib/async/useNow'
import { askUser } from '@/lib/device/dialogs/askUser'
import type { PromiseStatus } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { firstNameOf, listedWhen } from '@/lib/text/format'
import { IconButton } from '@/ui/buttons/IconButton'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { Avatar } from '@/ui/faces/Avatar'
import { Icon } from '@/ui/icons/Icon'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { DIMMED, outlinedCard, TEXT, themedStyles, useTheme } from '@/ui/theme'

import { closePromise, removePromise } from './changes'
import { mayDecline, wroteDown } from './promiseRules'

interface Props {
  group: PromiseGroup
  /** Loads the list again. */
  onChanged: () => Promise<void>
}

export function PromiseCard({ group, onChanged }: Props) {
  const styles = useStyles()
  const today = useToday()
  const { text, mine, status, activity, counterparts, attributed } = group
  // One face stands for the whole group, while `names` lists everyone. The type doesn't show that
  // the list may be empty, so the line on who wrote it down reads the name with `?.`.
  const [first] = counterparts
  const names = counterparts.map(({ name }) => name).join(', ')
  // Serves both as the visible text of the link and as its accessibility label, so the two can't
  // drift apart.
  const meeting = dotted(activity.title, listedWhen(activity.startsAt, today))
  return (
    <View style={styles.card}>
      <View style={styles.top}>
        <Avatar {...first} size={32} />
        <View style={styles.lines}>
          <View style={styles.top}>
            <Text numberOfLines={2} style={styles.people}>
              {mine === 'given' ? `Вы → ${names}` : `${names} → вам`}
            </Text>
            {status === 'done' && <Text style={styles.done}>Выполнено</Text>}
            {status === 'declined' && <Text style={styles.declined}>Отклонено</Text>}
          </View>
          <Pressable
            role="link"
            label={meeting}
            hitSlop={8}
            onPress={() => openActivity(activity)}
            style={({ pressed }) => pressed && DIMMED}
          >
            <Text numberOfLines={2} style={styles.caption}>
              {meeting}
            </Text>
          </Pressable>
          {attributed && (
            <Text style={styles.caption}>
              {mine === 'received' ? 'Записали вы' : `Записал(а) ${firstNameOf(first?.name)}`}
            </Text>
          )}
        </View>
      </View>
      <Text style={styles.text}>{text}</Text>
      {status === 'pending' && <Actions group={group} onChanged={onChanged} />}
    </View>
  )
}

/**
 * Rendered only for a pending group, so the buttons go away once a reloaded list brings another
 * status.
 */
function Actions({ group, onChanged }: Props) {
  const styles = useStyles()
  const { btnInk } = useTheme()
  // Held from the first tap until the reload has ended, which keeps «Выполнено» and the refusal
  // from being sent a second time, or one after the other, on a card that is about to change.
  const [busy, whileBusy] = useBusy()

  // Both closing buttons come through here and differ only in the status they send. The list is
  // loaded again only if `closePromise` gives a truthy result; otherwise the card stays as it is
  // and can be tried again. The reload is awaited inside `whileBusy`, or the buttons would come
  // back to life on the old status.
  const close = (status: PromiseStatus) =>
    whileBusy(async () => {
      // Also after a refusal: a record that is gone by now would refuse every further try.
      if (await closePromise(group, status)) await onChanged()
    })

  // Asks first, since the record disappears for the other side as well; a refusal ends it before
  // anything is sent. The reload has to follow the removal, or the list would still contain the
  // record.
  const remove = async () => {
    const message = 'Она исчезнет и у второй стороны.'
    if (!(await askUser({ title: 'Убрать запись?', message, confirm: 'Убрать', danger: true }))) return
    // The result, the promises that could not be removed, isn't needed here: the reload brings
    // back whatever the service still has. `useMeetingPromises` does use it, as it hides records
    // locally.
    await removePromise(group)
    await onChanged()
  }

  // `group.text` goes along as the hint on each button, because the labels are the same on every
  // card and wouldn't tell a screen reader's user which promise is meant.
  return (
    <View style={styles.actions}>
      <PrimaryAction
        size="sm"
        label="Выполнено"
        accessibilityHint={group.text}
        // With a tick it would read as done already.
        left={<Icon name="box" size={18} color={btnInk} />}
        disabled={busy}
        onPress={() => close('done')}
      />
      {mayDecline(group) && (
        <SecondaryAction
          size="sm"
          label="Такого обещания не было"
          accessibilityHint={group.text}
          disabled={busy}
          onPress={() => close('declined')}
        />
      )}
      {wroteDown(group) && (
        <IconButton
          muted
          icon="close"
          label="Убрать запись"
          accessibilityHint={group.text}
          onPress={remove}
          style={styles.cross}
        />
      )}
    </View>
  )
}

/**
 * The action row wraps, as the long refusal label may not fit beside the first button, and the
 * automatic left margin pushes the cross to the far end of its line.
 */
const useStyles = themedStyles(theme => ({
  card: { ...outlinedCard(theme), gap: 10, padding: 16 },
  top: { flexDirection: 'row', alignItems: 'flex-start', gap: 10 },
  lines: { flex: 1 },
  people: { ...TEXT.label(theme), flex: 1 },
  caption: TEXT.caption(theme),
  done: { ...TEXT.badge(theme), color: theme.muted },
  declined: { ...TEXT.badge(theme), color: theme.danger },
  text: TEXT.paragraph(theme),
  actions: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 10 },
  cross: { marginLeft: 'auto' },
}))
