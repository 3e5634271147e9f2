/** The chat of a meeting, with what the meeting's moment calls for around its messages. */
import { useRouter } from 'expo-router'
import { StyleSheet, useWindowDimensions } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { useAuth } from '@/lib/account/session'
import { getActivity } from '@/lib/activities/api'
import { joinActivity } from '@/lib/activities/joining'
import { openActivity } from '@/lib/activities/openActivity'
import { loadRoster, rosterCounts, withHost } from '@/lib/activities/roster'
import { isHostOf } from '@/lib/activities/rules'
import { activityLoadFailure } from '@/lib/activities/texts'
import { useGuestReminder } from '@/lib/activities/useGuestReminder'
import { useLoad } from '@/lib/async/useLoad'
import { useNow } from '@/lib/async/useNow'
import { chatCalls } from '@/lib/chats/api'
import type { Activity, JoinStatus } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { useKeyboardCover, useKeyboardVisible } from '@/ui/keyboard/useKeyboard'
import { useStillOpen } from '@/ui/screen/useStillOpen'
import { useTextScale } from '@/ui/Text'
import { CATEGORY_BY_TYPE } from '@/ui/theme'
import { notify } from '@/ui/toast/toast'

import { AgainCard, EndedLine } from './meeting/AfterMeeting'
import { ClosedBody } from './meeting/ClosedBody'
import { HeaderFaces } from './meeting/HeaderFaces'
import { chatPhase, chatWhen, closedReason, GONE, quickRepliesFor, reminderText } from './meeting/phaseWords'
import { PinnedStatus } from './meeting/PinnedStatus'
import { type ChatPaneProps, ChatScreen } from './screen/ChatScreen'

/** Above the keyboard, the status and the way to the bill would leave no room for the messages. */
function useIsCramped(): boolean {
  const keyboard = useKeyboardCover()
  const heightLeft = useWindowDimensions().height - useSafeAreaInsets().top - keyboard
  // The limit grows with the text, since larger messages need more height: at a text scale of 1.2
  // it is 540 points instead of 450.
  const roomyHeight = 450 * useTextScale()
  // A low window alone does not count. Without a keyboard the status and the bill button stay,
  // whatever the height.
  return keyboard > 0 && heightLeft < roomyHeight
}

/**
 * Derives all that surrounds the messages from the loaded meeting, its roster and the current
 * time, and hands it to ChatScreen as props. A closing reason replaces those surroundings with a
 * closed body; rejoining then reloads the meeting, from which the reason is worked out again.
 */
export function ActivityChatPane({ id, name, asPane }: ChatPaneProps) {
  const router = useRouter()
  const isStillOpen = useStillOpen()
  const userId = useAuth().user?.id
  // The meeting and its roster load apart from each other, and the chat is drawn before either has
  // come. Both may therefore be undefined in any line below.
  const { data: activity, error, reload } = useLoad(() => getActivity(id), [id], { onFocus: true, hears: ['gap'] })
  const { data: roster } = useLoad(() => loadRoster(id), [id], { onFocus: true, hears: ['gap'] })
  // Empty until the roster has come, which hides the faces in the header.
  const members = roster ? withHost(roster, activity?.host) : []
  const reminder = useGuestReminder(id, reminderText)
  const now = useNow()
  const isTyping = useKeyboardVisible()
  const isCramped = useIsCramped()

  // The name from the caller comes first, so the title can be read before the meeting has loaded.
  const title = name || activity?.title
  // A meeting reported as gone outweighs the copy loaded earlier, while another failure leaves
  // that copy to decide. Before the first load there is no reason at all, and the chat is shown as
  // open with nothing around its messages.
  const reason = activity && (activityLoadFailure(error) === 'gone' ? GONE : closedReason(activity, userId))

  // The chat stays shut for somebody who has to wait, and must not look as if the join had failed.
  const showJoined = (status: JoinStatus | null) => {
    if (status === 'pending') notify('Заявка отправлена', 'Чат откроется, когда её примут.')
    // The reason for closing comes from the loaded meeting, so the chat can open only after this
    // reload. It is returned to make the promise of rejoin include it.
    return reload()
  }

  // `dismissTo` leads back to the tabs, but not from one of them to another.
  const openWeek = () => (asPane ? router.navigate('/feed') : router.dismissTo('/feed'))

  // The failure handler is the second argument of then, not a catch, so it speaks for a failed
  // join and not for an error in showJoined.
  const rejoin = () =>
    joinActivity(id).then(showJoined, () => {
      notify('Не получилось записаться', 'Попробуйте на странице встречи.')
      // The answer may come after the user has left the chat, and must not pull them from another
      // screen to the meeting's page.
      if (isStillOpen()) openActivity({ id })
    })

  // Called only with a loaded meeting and no closing reason, and its result is spread into
  // ChatScreen's props. The phase decides what stands above the composer: the bill button during
  // the meeting, the closing line after it, and otherwise nothing.
  const aroundMessages = (meeting: Activity) => {
    // Worked out from the ticking time, so an open chat passes from one phase to the next without
    // a reload.
    const phase = chatPhase(meeting, now)
    const isHost = isHostOf(meeting, userId)
    // The route of the bill takes the meeting's id, which is the id of this chat as well.
    const splitBill = () => router.push({ pathname: '/bills/[id]', params: { id } })
    const repeat = () => router.push({ pathname: '/create', params: { repeatOf: id } })
    return {
      topSlot: !isCramped && (
        <PinnedStatus
          now={now}
          phase={phase}
          activity={meeting}
          members={members}
          isHost={isHost}
          reminded={reminder.isSent}
          onRemind={reminder.remind}
        />
      ),
      quickReplies: quickRepliesFor(phase),
      aboveComposer:
        phase === 'now'
          ? !isCramped && <SecondaryAction size="sm" label="Поделить счёт" onPress={splitBill} style={styles.bill} />
          : phase === 'after' && (
              <>
                <EndedLine came={rosterCounts(members, meeting.host.id).came} />
                {isHost && !isTyping && <AgainCard onRepeat={repeat} faces={members} />}
              </>
            ),
    }
  }

  // While the meeting is loading or closed, the spread below gets undefined or false, which adds
  // no props.
  return (
    <ChatScreen
      // The history that was refused while the chat was closed is asked for anew.
      key={reason ? 'closed' : 'open'}
      {...chatCalls({ activityId: id })}
      {...(activity && !reason && aroundMessages(activity))}
      asPane={asPane}
      title={dotted(title || 'Чат встречи', activity && chatWhen(activity.startsAt, now))}
      subtitle="Чат встречи"
      headerExtra={members.length > 0 && <HeaderFaces members={members} hostId={activity?.host.id} />}
      avatar={{ initials: (activity && CATEGORY_BY_TYPE[activity.type]?.emoji) ?? '💬' }}
      titleAccessibilityLabel={`Встреча: ${title || 'открыть'}`}
      onTitlePress={() => openActivity({ id })}
      closed={
        reason && {
          composerHint: 'Чат закрыт для вас',
          body: <ClosedBody reason={reason} onRejoin={rejoin} onWeek={openWeek} />,
        }
      }
      showSenderNames
    />
  )
}

/**
 * Keeps the button as wide as its label, where a column would stretch it across the screen.
 */
const styles = StyleSheet.create({ bill: { alignSelf: 'flex-start' } })
