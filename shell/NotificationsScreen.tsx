/** The inbox behind the bell: what has happened, with answers that can be given in place. */
import { useRouter } from 'expo-router'
import { useState, useSyncExternalStore } from 'react'
import { RefreshControl } from 'react-native'

import { useWhileFocused } from '@/lib/async/focus'
import { useToday } from '@/lib/async/useNow'
import { useShieldAfterMove } from '@/lib/device/taps/useShieldAfterMove'
import { getPushProblem, watchPushProblem } from '@/lib/push/pushProblem'
import { registerPushToken } from '@/lib/pushSetup'
import type { Notification } from '@/lib/records'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { DashedCircle } from '@/ui/faces/DashedCircle'
import { Icon } from '@/ui/icons/Icon'
import { Header } from '@/ui/screen/Header'
import { Screen } from '@/ui/screen/Screen'
import { SectionBody } from '@/ui/screen/SectionBody'
import { ListState } from '@/ui/states/ListState'
import { LiveRegion } from '@/ui/states/LiveRegion'
import { Spinner } from '@/ui/states/Spinner'
import { StateBlock } from '@/ui/states/StateBlock'
import { Text } from '@/ui/Text'
import { Fonts, SHAPE, TEXT, themedStyles, Type, useTheme } from '@/ui/theme'

import { DeleteDialog } from './notifications/DeleteDialog'
import { InboxRow } from './notifications/InboxRow'
import { groupNotifications, highlightedId } from './notifications/rules'
import { useAnswers } from './notifications/useAnswers'
import { useInbox } from './notifications/useInbox'
import { useOpenNotification } from './notifications/useOpenNotification'

/**
 * Stands in for `choicesFor` on rows that need no answer, so such a row is offered nothing to
 * choose. Being made once outside the component, it stays the same function between renders.
 */
const noChoices = () => []

/**
 * Derives what it shows on each render from the inbox, today's date and the answers given here.
 * The only state of its own is which row is swiped and which one is being deleted.
 */
export function NotificationsScreen() {
  const styles = useStyles()
  const theme = useTheme()
  const router = useRouter()
  // The problem lives outside React, so the subscription is what makes the warning appear or go
  // while the screen is open. A falsy value means there is nothing to warn of.
  const pushProblem = useSyncExternalStore(watchPushProblem, getPushProblem)
  // The warning tells people to try again by opening this screen anew.
  useWhileFocused(() => {
    if (pushProblem) void registerPushToken({ mayAsk: false })
  })
  const today = useToday()
  const inbox = useInbox()
  const open = useOpenNotification()
  // Answers need the inbox to find the meeting of a notification, and `open` to lead on from one,
  // so both hooks have to run before this.
  const { answerTo, choicesFor } = useAnswers({ meetingOf: inbox.meetingOf, open })
  // One id for the whole list, so at most one row is swiped at a time: swiping another replaces
  // it.
  const [swipedId, setSwipedId] = useState<string>()
  const [deletingId, setDeletingId] = useState<string>()

  // All items are grouped here, also those that need no answer. The narrower `asking` list below
  // only decides the highlight and the shield.
  const sections = groupNotifications(inbox.items, today)

  /** A row that was answered here keeps its words. */
  const needsNoAnswer = (item: Notification) =>
    (answerTo(item)?.state ?? 'waiting') === 'waiting' && inbox.isAnsweredElsewhere(item)
  // A row drops out only if it was answered elsewhere and its answer here is missing or still
  // 'waiting'. With no answer here the state falls back to 'waiting', so being answered elsewhere
  // settles it; with any other state the row stays in.
  const asking = inbox.items.filter(item => !needsNoAnswer(item))
  // Grouped anew from the asking rows alone, so that the highlight can't fall on a row whose
  // buttons are gone.
  const highlighted = highlightedId(groupNotifications(asking, today))
  // Buttons that go after a slow answer move the rows beneath them.
  const shield = useShieldAfterMove(inbox.loading ? undefined : String(asking.map(({ id }) => id)))

  // Clears the swipe together with the dialog, or the row would stay swiped open after a cancelled
  // deletion.
  const closeDialog = () => {
    setDeletingId(undefined)
    setSwipedId(undefined)
  }

  const renderRow = ({ item }: { item: Notification }) => (
    <InboxRow
      item={item}
      today={today}
      isNew={inbox.isNew(item)}
      isHighlighted={item.id === highlighted}
      isSwiped={item.id === swipedId}
      answer={answerTo(item)}
      choicesFor={needsNoAnswer(item) ? noChoices : choicesFor}
      onOpen={open}
      onSwipe={setSwipedId}
      onDelete={setDeletingId}
    />
  )

  // An empty list has two meanings: a load that failed gets a retry, and an inbox with nothing in
  // it gets a way to the feed. It is handed over as the list's empty component, so rows that are
  // there are not replaced by the error.
  const emptyState = inbox.failed ? (
    <ListState failed errorTitle="Не удалось загрузить уведомления" onRetry={inbox.retry} />
  ) : (
    <StateBlock
      art={
        <DashedCircle>
          <Icon name="bell" size={36} color={theme.ink} />
        </DashedCircle>
      }
      title="Запишитесь на встречу"
      body="Здесь появятся напоминания накануне и приглашения."
    >
      <PrimaryAction testID="notifications-to-feed" label="К неделе" onPress={() => router.dismissTo('/feed')} />
    </StateBlock>
  )

  return (
    <Screen
      header={
        <Header
          title="Уведомления"
          right={[
            { icon: 'gear', label: 'Настройки уведомлений', onPress: () => router.push('/notification-settings') },
          ]}
        />
      }
    >
      {!!pushProblem && (
        <LiveRegion style={styles.warning}>
          <Text style={styles.warningTitle}>Уведомления на этот телефон не приходят</Text>
          <Text style={styles.warningText}>{pushProblem}</Text>
        </LiveRegion>
      )}
      {inbox.loading ? (
        <Spinner fill />
      ) : (
        <SectionBody
          sections={sections}
          keyExtractor={({ id }) => id}
          renderSectionHeader={({ section: { title } }) => (
            <Text role="heading" level={2} style={styles.sectionTitle}>
              {title}
            </Text>
          )}
          renderItem={renderRow}
          ListEmptyComponent={emptyState}
          refreshControl={<RefreshControl {...inbox.pull} />}
          style={[styles.list, shield]}
        />
      )}
      {deletingId !== undefined && (
        <DeleteDialog
          id={deletingId}
          onCancel={closeDialog}
          onDeleted={() => {
            // `deletingId` is the value of this render, so it still names the deleted row here.
            // The row leaves the inbox only after the dialog reports the deletion; a cancel never
            // gets this far.
            inbox.remove(deletingId)
            closeDialog()
          }}
        />
      )}
    </Screen>
  )
}

const useStyles = themedStyles(theme => ({
  warning: {
    gap: 2,
    marginHorizontal: 20,
    marginBottom: 8,
    padding: 14,
    borderRadius: SHAPE.radiusCard,
    backgroundColor: theme.panel,
  },
  warningTitle: { ...TEXT.label(theme), lineHeight: 20 },
  warningText: { fontFamily: Fonts.medium, fontSize: Type.label, lineHeight: 18, color: theme.muted },
  list: { flexGrow: 1, paddingTop: 0, paddingHorizontal: 12 },
  sectionTitle: { ...TEXT.sectionTitle(theme), paddingTop: 8, paddingBottom: 4, paddingHorizontal: 8 },
}))
