/** Where a direct chat begins: the user picks whom to write to, or whom to forward a message to. */
import { useRouter } from 'expo-router'
import { useState } from 'react'
import { View } from 'react-native'

import { watchSession } from '@/lib/account/deviceWipe'
import { useBusy } from '@/lib/async/useBusy'
import { resolveDirectThreadId } from '@/lib/chats/history'
import { postMessage } from '@/lib/chats/postMessage'
import { badAnswer } from '@/lib/client/api'
import { notifyRefusal } from '@/lib/client/problems'
import { inviteFriends } from '@/lib/people/inviteTexts'
import type { PersonBasics } from '@/lib/records'
import { firstNameOf } from '@/lib/text/format'
import { usePending } from '@/shell/PendingPicks'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { SearchField } from '@/ui/fields/SearchField'
import { BottomBar } from '@/ui/screen/BottomBar'
import { Header } from '@/ui/screen/Header'
import { Screen } from '@/ui/screen/Screen'
import { useStillOpen } from '@/ui/screen/useStillOpen'
import { Text } from '@/ui/Text'
import { SHAPE, TEXT, themedStyles } from '@/ui/theme'

import { gistOf } from './conversation/messageRules'
import { Recipients } from './direct/Recipients'

const TRY_AGAIN = 'Проверьте соединение и попробуйте ещё раз.'

/**
 * Serves two tasks with one list. Without a message to forward, a press on a person opens the chat
 * at once; with one, it only picks the recipient, and the bar below asks before anything is sent.
 */
export function NewMessage({ mode }: { mode?: unknown }) {
  const styles = useStyles()
  const router = useRouter()
  const isStillOpen = useStillOpen()
  const pending = usePending()
  const [query, setQuery] = useState('')
  const [recipient, setRecipient] = useState<PersonBasics>()
  const [isForwarding, whileForwarding] = useBusy()
  // Both the mode and a waiting message are needed. A message left over from earlier does not turn
  // a plain new chat into forwarding, and the forward mode with nothing waiting acts as a plain
  // one.
  const forward = mode === 'forward' ? pending.forward : null

  // Finds the thread, posts the forwarded message if there is one, and then goes to the chat.
  // Errors end in its own catch, so callers can await it without handling a failure.
  const openThread = async ({ id: userId, name }: PersonBasics) => {
    // Taken before the first await, so that the later checks compare with the session in which the
    // user pressed.
    const isSameSession = watchSession()
    // Names the step that is under way, and is changed just before the next one, so the single
    // catch can tell which of them failed.
    let failure = 'Не удалось открыть чат'
    try {
      const threadId = await resolveDirectThreadId(userId)
      // Another account may have signed in during the wait, and the message must not go out in its
      // name.
      if (!isSameSession()) return
      // An answer without an id is treated like a failed request, and the user gets the same kind
      // of notice.
      if (!threadId) throw badAnswer()
      if (forward) {
        failure = 'Не удалось переслать'
        // Awaited before the waiting message is cleared: if posting fails, the message is still
        // there for another try.
        await postMessage({ threadId, ...forward })
        // On a slow line the user may have gone back by now, and picked another message.
        pending.setForward(current => (current === forward ? null : current))
      }
      // The chat takes this screen's place, so going back from it does not return to the choice of
      // people. Whoever has already left is not pulled into the chat.
      if (isStillOpen()) router.replace({ pathname: '/thread/[id]', params: { id: threadId, name } })
    } catch (error) {
      // After a change of account the failure belongs to somebody who is no longer signed in, so
      // nothing is shown.
      if (isSameSession()) notifyRefusal(failure, error, TRY_AGAIN)
    }
  }

  // The question stays until the answer: a screen that looked idle would invite a second copy.
  const confirm = async (person: PersonBasics) => {
    await whileForwarding(() => openThread(person))
    // Runs after a failure too, since openThread does not throw. The question closes, and another
    // try begins with picking the person again.
    setRecipient(undefined)
  }

  const pick = (person: PersonBasics) => {
    // A press on another row during the sending would put a new name into the question while the
    // message goes to the first person.
    if (!isForwarding) setRecipient(person)
  }

  // A recipient is set only through pick, which the list gets only while forwarding, so the
  // question does not appear for a plain new chat. While sending, cancelling is disabled, since it
  // could not call the message back.
  const dock = (
    <BottomBar>
      {recipient ? (
        <>
          <Text role="alert" style={styles.question}>
            Кому: {firstNameOf(recipient.name)}. Переслать?
          </Text>
          <View style={styles.answers}>
            <PrimaryAction share label="Переслать" loading={isForwarding} onPress={() => confirm(recipient)} />
            <SecondaryAction share label="Отмена" disabled={isForwarding} onPress={() => setRecipient(undefined)} />
          </View>
        </>
      ) : (
        <SecondaryAction label="Позвать по ссылке" onPress={inviteFriends} />
      )}
    </BottomBar>
  )

  return (
    <Screen header={<Header title={forward ? 'Переслать' : 'Новое сообщение'} />} footer={dock}>
      <View style={styles.top}>
        {forward && (
          <View style={styles.preview}>
            <Text style={styles.caption}>Пересылаете</Text>
            <Text numberOfLines={2} style={styles.forwarded}>
              {gistOf(forward)}
            </Text>
          </View>
        )}
        <SearchField
          placeholder="Имя или ник"
          dictatePrompt="Имя или ник"
          autoCapitalize="none"
          value={query}
          onChangeText={setQuery}
        />
      </View>
      <Recipients
        query={query}
        heading={forward ? 'Кому' : 'Недавние'}
        pickedId={recipient?.id}
        onPress={forward ? pick : openThread}
      />
    </Screen>
  )
}

/**
 * The answers wrap, so with large text the second button can move below the first.
 */
const useStyles = themedStyles(theme => ({
  top: { gap: 12, paddingTop: 8, paddingHorizontal: 20, paddingBottom: 8 },
  preview: { gap: 2, padding: 14, borderRadius: SHAPE.radiusCard, backgroundColor: theme.panel },
  caption: TEXT.caption(theme),
  forwarded: TEXT.paragraph(theme),
  question: TEXT.title(theme),
  answers: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
}))
