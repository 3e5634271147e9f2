/*
 * Asks the host for a reason and calls the activity off with it. CancelSheet holds the draft and
 * the busy state, while its parent decides through `visible` when it shows. The request goes out
 * on the button's press, and its outcome is either onCancelled or a notice of the refusal.
 */
import { useState } from 'react'

import { cancelActivity } from '@/lib/activities/api'
import { nounsOf } from '@/lib/activities/rules'
import { useBusy } from '@/lib/async/useBusy'
import { notifyRefusal } from '@/lib/client/problems'
import type { Activity } from '@/lib/records'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { TextField } from '@/ui/fields/TextField'
import { SheetFrame } from '@/ui/sheets/SheetFrame'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

/** The most characters that the guests are told. */
export const CANCEL_REASON_MAX = 500

interface Props {
  visible: boolean
  activity: Activity
  /** The host thought better of it. What was written stays for the next time. */
  onClose: () => void
  /**
   * Called once the service has accepted. onClose is not called then, so hiding the sheet is left
   * to the parent.
   */
  onCancelled: () => void
}

/** Where the host says why there will be no meeting, and calls it off. */
export function CancelSheet({ visible, activity, onClose, onCancelled }: Props) {
  const styles = useStyles()
  const [text, setText] = useState('')
  const [sending, whileSending] = useBusy()
  // Blanks around the text are dropped; a text of nothing but blanks becomes empty and keeps the
  // button disabled.
  const reason = text.trim()

  const cancel = () =>
    whileSending(async () => {
      try {
        await cancelActivity(activity.id, reason)
        // Emptied only after success: if the request fails, the draft stays for another try.
        setText('')
        onCancelled()
      } catch (error) {
        notifyRefusal('Не удалось отменить', error)
      }
    })

  return (
    <SheetFrame
      visible={visible}
      onClose={onClose}
      title={`Отменить ${nounsOf(activity.type).accusative}?`}
      busy={sending}
      footer={
        <PrimaryAction
          size="lg"
          label="Отменить и сообщить гостям"
          disabled={!reason}
          loading={sending}
          onPress={cancel}
        />
      }
    >
      <Text style={styles.hint}>Гости получат сообщение с причиной. Напишите, что случилось, — одной фразой.</Text>
      <TextField
        accessibilityLabel="Причина"
        placeholder="Например: болею"
        value={text}
        onChangeText={setText}
        maxLength={CANCEL_REASON_MAX}
        multiline
      />
    </SheetFrame>
  )
}

const useStyles = themedStyles(theme => ({
  hint: TEXT.note(theme),
}))
