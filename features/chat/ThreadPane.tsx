/** The chat with one other person. */
import { useRouter } from 'expo-router'

import { useLoad } from '@/lib/async/useLoad'
import { chatCalls } from '@/lib/chats/api'
import { peerIdOf } from '@/lib/chats/history'
import { listDirectChats } from '@/lib/chats/lists'
import { getProfile } from '@/lib/people/api'
import type { DirectChatRow } from '@/lib/records'
import { dayAndMonth } from '@/lib/text/format'
import { quoted } from '@/lib/text/quotes'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { InviteButton } from './direct/InviteButton'
import { sharedLine } from './direct/metPeople'
import { readStoredLists } from './list/storedLists'
import { type ChatPaneProps, ChatScreen } from './screen/ChatScreen'

/**
 * Looks through the lists stored on the device first, and asks the service only when they are
 * absent or do not hold this thread. The result is undefined when neither knows it.
 */
async function findRow(threadId: string): Promise<DirectChatRow | undefined> {
  const isThread = ({ id }: DirectChatRow) => id === threadId
  return (await readStoredLists())?.t1.find(isThread) ?? (await listDirectChats()).find(isThread)
}

/**
 * Learns who the other person is in steps: the chat's row, then the profile, whose load needs the
 * user id from the row or from the thread id. The messages need only the thread's id and wait for
 * none of this.
 */
export function ThreadPane({ id, name, asPane }: ChatPaneProps) {
  const styles = useStyles()
  const router = useRouter()
  const row = useLoad(() => findRow(id), [id], { once: true })
  const userId = row.data?.userId ?? peerIdOf(id)
  // The assertion on userId holds because the load is enabled only when there is one. The profile
  // is loaded even for a known row, as the trust data comes from it.
  const profile = useLoad(() => getProfile(userId!), [userId], { enabled: !!userId })
  // The row wins when both are there; the profile fills in for a thread that no list holds.
  const peer = row.data ?? profile.data?.user
  const trust = profile.data?.trust
  // The profile counts only when there is somebody to load. The sender names below wait for this,
  // or they would flash up during each opening.
  const isLooking = row.state === 'loading' || (!!userId && profile.state === 'loading')

  const sharedCount = trust?.sharedActivities ?? 0
  // With a count of zero the last meeting is ignored even if one was sent, so the greeting and the
  // caption cannot speak of a meeting that the count denies.
  const last = sharedCount > 0 ? trust?.lastSharedActivity : null
  // The id tells whom the report is about; the name may be empty when the person could not be
  // loaded.
  const report = () => router.push({ pathname: '/report', params: { userId, name: peer?.name ?? '' } })

  return (
    <ChatScreen
      {...chatCalls({ threadId: id })}
      asPane={asPane}
      // The name may come from a link, which could put any name over the conversation.
      title={peer?.name || name || 'Сообщения'}
      avatar={peer}
      peerId={userId}
      headerExtra={
        sharedCount > 0 && (
          <Text numberOfLines={4} style={styles.shared}>
            {sharedLine(last?.title, sharedCount)}
          </Text>
        )
      }
      headerAction={!!userId && peer && <InviteButton peer={{ id: userId, name: peer.name }} />}
      onReport={userId ? report : undefined}
      emptyCaption={last ? `Вы виделись на ${quoted(last.title)} ${dayAndMonth(new Date(last.startsAt))}` : undefined}
      quickReplies={last ? [{ key: 'hello', label: `Привет! Мы виделись на ${quoted(last.title)}…` }] : undefined}
      quickRepliesWhenEmpty
      // Or whoever writes there would pass for whom the link names.
      showSenderNames={!isLooking && !peer}
    />
  )
}

const useStyles = themedStyles(theme => ({ shared: { ...TEXT.caption(theme), lineHeight: 14 } }))
