import { useOnceFocused } from '@/lib/async/focus'
import { delay } from '@/lib/async/waiting'
import { askUser } from '@/lib/device/dialogs/askUser'
import { DOUBLE_TAP_MS } from '@/lib/device/taps/doubleTap'
import type { NewsItem } from '@/lib/records'
import { Pressable } from '@/ui/Pressable'
import { Spinner } from '@/ui/states/Spinner'
import { Text } from '@/ui/Text'
import { DIMMED, TEXT, themedStyles } from '@/ui/theme'
import { notify } from '@/ui/toast/toast'

import { checkDuplicate } from '../api'
import { useJob } from './useJob'

const askToRemove = (reason: string) =>
  askUser({
    title: 'Раньше не нашлось',
    message: `${reason}. Снять новость всё равно? Отбор этому не научится.`,
    cancel: 'Оставить',
    confirm: 'Снять',
    danger: true,
  })

/** Has the service look whether the post has come out before, and take it down if so. */
export function DuplicateButton({ post, onRemoved }: { post: NewsItem; onRemoved: (post: NewsItem) => void }) {
  const styles = useStyles()
  const [checking, run] = useJob('Не удалось проверить')
  const onceFocused = useOnceFocused()

  const check = (force: boolean): Promise<void> =>
    run(async () => {
      const { status, reason } = await checkDuplicate(post.id, force)
      // A check may take minutes, and the question must not come up over another screen.
      if (status === 'fresh') return onceFocused(() => void insist(reason))
      onRemoved(post)
      notify('Дубль снят', reason)
    })

  async function insist(reason: string): Promise<void> {
    // Not while the user is still on the way back: a browser would close the question with the page that they leave.
    await delay(DOUBLE_TAP_MS)
    if (await askToRemove(reason)) await check(true)
  }

  return (
    <Pressable
      label={`Дубль — проверить, выходило ли раньше, и снять: ${post.title}`}
      disabled={checking}
      aria-busy={checking}
      hitSlop={8}
      onPress={() => check(false)}
      style={({ pressed }) => [styles.button, pressed && DIMMED]}
    >
      {checking ? <Spinner aria-hidden tone="muted" /> : <Text style={styles.word}>Дубль</Text>}
    </Pressable>
  )
}

const useStyles = themedStyles(theme => ({
  button: { minWidth: 40, minHeight: 20, alignItems: 'center', justifyContent: 'center' },
  word: { ...TEXT.smallLabel(theme), color: theme.muted },
}))
