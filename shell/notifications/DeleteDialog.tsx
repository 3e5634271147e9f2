/*
 * Confirms the deletion of one notification in a modal and carries it out. A press on delete sets
 * `busy` and sends the request; then either onDeleted is called, or the problem is shown and the
 * buttons work again. Nothing here hides the modal, so the parent has to unmount it in both
 * onDeleted and onCancel.
 */
import { useState } from 'react'
import { Modal, View } from 'react-native'

import { useOnLeave } from '@/lib/async/focus'
import { ApiError } from '@/lib/client/api'
import { deleteNotification } from '@/lib/notifications/api'
import { Button } from '@/ui/buttons/Button'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { ErrorLine } from '@/ui/fields/ErrorLine'
import { Backdrop } from '@/ui/sheets/Backdrop'
import { Text } from '@/ui/Text'
import { hardShadow, SHAPE, TEXT, themedStyles } from '@/ui/theme'

import { problemText } from './problemText'

const TITLE = 'Удалить уведомление'

/**
 * A 404 gets a text of its own, about the server's version. Every other error goes to problemText
 * along with a general sentence.
 */
const deletionProblem = (error: unknown): string =>
  error instanceof ApiError && error.status === 404
    ? 'Сервер не умеет удалять уведомления — нужна свежая версия сервера.'
    : problemText(error, 'Не удалось удалить уведомление.')

interface Props {
  id: string
  onDeleted: () => void
  onCancel: () => void
}

/** Asks before a notification is deleted, and deletes it. */
export function DeleteDialog({ id, onDeleted, onCancel }: Props) {
  const styles = useStyles()
  const [busy, setBusy] = useState(false)
  const [problem, setProblem] = useState<string>()

  // Serves the system's request to close, the backdrop and the cancel button. During a request it
  // does nothing, so the dialog stays to show how the deletion ended.
  const cancel = () => {
    if (!busy) onCancel()
  }
  // Takes onCancel itself, not `cancel`: the check for a running request doesn't apply here. The
  // request isn't aborted by it.
  useOnLeave(onCancel)
  // The former problem is cleared before each try. Only a failure resets `busy`: after a success
  // the button stays disabled until the parent removes the dialog, so the same id isn't sent
  // twice.
  const remove = async () => {
    setBusy(true)
    setProblem(undefined)
    try {
      await deleteNotification(id)
      onDeleted()
    } catch (error) {
      setProblem(deletionProblem(error))
      setBusy(false)
    }
  }

  return (
    <Modal
      aria-label={TITLE}
      onRequestClose={cancel}
      animationType="fade"
      transparent
      statusBarTranslucent
      navigationBarTranslucent
    >
      <View style={styles.layer}>
        <Backdrop color="rgba(0,0,0,0.45)" onPress={cancel} />
        <View style={styles.card}>
          <Text role="heading" style={styles.title}>
            {TITLE}
          </Text>
          {!!problem && <ErrorLine centered>{problem}</ErrorLine>}
          <Button variant="danger" label={busy ? 'Удаление…' : 'Удалить'} disabled={busy} onPress={remove} />
          <SecondaryAction label="Отмена" disabled={busy} onPress={cancel} />
        </View>
      </View>
    </Modal>
  )
}

const useStyles = themedStyles(theme => ({
  layer: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 24 },
  card: {
    width: '100%',
    maxWidth: 340,
    gap: 14,
    padding: 20,
    borderRadius: SHAPE.radiusSheet,
    borderWidth: SHAPE.borderWidth,
    borderColor: theme.line,
    backgroundColor: theme.surface,
    ...hardShadow(theme, SHAPE.shadow.sheet),
  },
  title: { ...TEXT.cardTitle(theme), textAlign: 'center' },
}))
