/*
 * Fills the place of the messages with a lock, the reason's title and body, and the ways out of
 * the closed chat. The words and canRejoin arrive ready in the reason, so the component decides
 * only which buttons stand there and how strong they look. Both presses go to the caller.
 */
import { StyleSheet } from 'react-native'

import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { DashedCircle } from '@/ui/faces/DashedCircle'
import { Icon } from '@/ui/icons/Icon'
import { StateBlock } from '@/ui/states/StateBlock'
import { useTheme } from '@/ui/theme'

import type { ClosedReason } from './phaseWords'

interface Props {
  reason: ClosedReason
  onRejoin: () => Promise<void>
  onWeek: () => void
}

/** Stands in place of the messages of a chat that is closed for the user. */
export function ClosedBody({ reason: { title, body, canRejoin }, onRejoin, onWeek }: Props) {
  const { ink } = useTheme()
  // One primary button at a time: beside "Пойду" the way to the week is secondary, and alone it
  // becomes the primary one.
  const WeekAction = canRejoin ? SecondaryAction : PrimaryAction
  const lock = (
    <DashedCircle size={70}>
      <Icon name="lock" size={28} strokeWidth={2.4} color={ink} />
    </DashedCircle>
  )
  return (
    <StateBlock art={lock} title={title} body={body} actionsStyle={styles.actions}>
      {canRejoin && <PrimaryAction size="lg" label="Пойду" onPress={onRejoin} />}
      <WeekAction size="lg" label="К неделе" onPress={onWeek} />
    </StateBlock>
  )
}

const styles = StyleSheet.create({ actions: { alignSelf: 'stretch', alignItems: 'stretch' } })
