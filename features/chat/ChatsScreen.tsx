/** The tab of all chats, with its search and filters. On a wide window the open chat stands beside the list. */
import { useRouter } from 'expo-router'
import { useState } from 'react'
import { View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { RoundButton } from '@/ui/buttons/RoundButton'
import { SearchField } from '@/ui/fields/SearchField'
import { Pill } from '@/ui/pills/Pill'
import { useLayout } from '@/ui/screen/layout'
import { ListBesidePane } from '@/ui/screen/ListBesidePane'
import { Screen } from '@/ui/screen/Screen'
import { Spinner } from '@/ui/states/Spinner'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { ActivityChatPane } from './ActivityChatPane'
import { CommunityChatPane } from './CommunityChatPane'
import { identityOf } from './conversation/chatId'
import { ChatList } from './list/ChatList'
import { ChatMenu } from './list/ChatMenu'
import type { ChatFilter, ChatName, ChatTarget } from './list/chatRows'
import { useChats } from './list/useChats'
import { ThreadPane } from './ThreadPane'

/**
 * Each kind of chat has two ways to open: a route for a narrow window and a pane for a wide one. A
 * new kind needs both, and its pane must accept the id, name and asPane that OpenChat passes.
 */
const KINDS = {
  direct: { pathname: '/thread/[id]', Pane: ThreadPane },
  activity: { pathname: '/activity-chat/[id]', Pane: ActivityChatPane },
  community: { pathname: '/community-chat/[id]', Pane: CommunityChatPane },
} as const

/**
 * The first of each pair is a ChatFilter value and the chip's key. The filter 'all' has no chip:
 * pressing the selected chip again brings it back.
 */
const CHIPS = [
  ['unread', 'Непрочитанные'],
  ['unanswered', 'Без ответа'],
] as const

function OpenChat({ kind, id, name }: ChatName) {
  // JSX needs a capitalised name to treat a variable as a component.
  const { Pane } = KINDS[kind]
  return <Pane id={id} name={name} asPane />
}

/**
 * Holds the search, the filter, the open chat and the menu above both the list and the pane. The
 * list reports presses through openChat and onMenu, and learns from its props what to show and
 * which chat to mark.
 */
export function ChatsScreen() {
  const styles = useStyles()
  const router = useRouter()
  const { top } = useSafeAreaInsets()
  const { wide } = useLayout()
  const chats = useChats()
  const [query, setQuery] = useState('')
  const [filter, setFilter] = useState<ChatFilter>('all')
  // Kept when the window becomes narrow, though the pane is then gone, so widening it again brings
  // the same chat back.
  const [opened, setOpened] = useState<ChatName>()
  // The chat stays while its menu fades out.
  const [menu, setMenu] = useState<{ chat: ChatTarget; visible: boolean }>()

  // The window's width decides where a chat goes: onto the navigation stack, or into this screen's
  // state, which leaves the route as it is.
  const openChat = ({ kind, id, name }: ChatName) => {
    // A row without an id has nothing to load or to put into a route, so a press on it does
    // nothing.
    if (!id) return
    // The name travels along to give the chat a title before its own data has loaded.
    if (!wide) return router.push({ pathname: KINDS[kind].pathname, params: { id, name } })
    setOpened({ kind, id, name })
  }

  // Handed to Screen apart from the list, so the search field stays mounted, with its text and
  // focus, when the spinner gives way to the chats.
  const header = (
    <View style={[styles.header, { paddingTop: top + 6 }]}>
      <View style={styles.row}>
        <Text role="heading" numberOfLines={2} adjustsFontSizeToFit minimumFontScale={0.7} style={styles.title}>
          Чаты
        </Text>
        <RoundButton icon="chat" label="Новое сообщение" onPress={() => router.push('/new-message')} sinks />
      </View>
      <SearchField
        placeholder="Искать чат или сообщение"
        dictatePrompt="Что искать в переписке"
        value={query}
        onChangeText={setQuery}
      />
      <View style={styles.row}>
        {CHIPS.map(([chip, label]) => (
          <Pill
            key={chip}
            size="sm"
            label={label}
            selected={filter === chip}
            onPress={() => setFilter(filter === chip ? 'all' : chip)}
          />
        ))}
      </View>
    </View>
  )

  // The pane's key is the chat's identity: choosing another chat mounts a new pane, and no draft
  // or scroll position held in the old one's state carries over. The list marks an open chat only
  // in a wide window, where that chat is in view.
  return (
    <ListBesidePane
      hint="Выберите переписку слева"
      // Out of sight it would go on loading each new message.
      pane={wide && opened && <OpenChat key={identityOf(opened)} {...opened} />}
    >
      <Screen tab header={header}>
        {chats.isLoading ? (
          <Spinner fill />
        ) : (
          <ChatList
            lists={chats.lists}
            failed={chats.failed}
            query={query}
            filter={filter}
            openChat={wide ? opened : undefined}
            pull={chats.pull}
            onOpen={openChat}
            onMenu={chat => setMenu({ chat, visible: true })}
          />
        )}
        {menu && (
          <ChatMenu
            {...menu}
            onToggle={chats.toggle}
            onRemove={chats.remove}
            onClose={() => setMenu({ ...menu, visible: false })}
          />
        )}
      </Screen>
    </ListBesidePane>
  )
}

/**
 * The row wraps, so with large text a chip moves to the next line instead of being cut. The title
 * takes the free width and pushes the round button to the edge.
 */
const useStyles = themedStyles(theme => ({
  header: { gap: 12, paddingHorizontal: 20, paddingBottom: 8 },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  title: { ...TEXT.hero(theme), flex: 1 },
}))
