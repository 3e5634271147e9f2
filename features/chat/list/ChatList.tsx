/** The chats that pass the filter and the search, in their sections, and the messages found. */
import type { FlashListRef, ListRenderItemInfo } from '@shopify/flash-list'
import { useRouter } from 'expo-router'
import { useEffect, useRef } from 'react'
import { RefreshControl, View } from 'react-native'

import { useSearch } from '@/lib/async/search'
import type { Loaded } from '@/lib/async/useLoad'
import { useNow } from '@/lib/async/useNow'
import { searchMessages } from '@/lib/chats/api'
import type { ChatLists } from '@/lib/chats/lists'
import type { ChatRow, MessageHit } from '@/lib/records'
import { ListBody } from '@/ui/screen/ListBody'
import { EmptyAction } from '@/ui/states/EmptyAction'
import { ListState } from '@/ui/states/ListState'
import { Spinner } from '@/ui/states/Spinner'
import { FoundCount } from '@/ui/states/Spoken'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { identityOf } from '../conversation/chatId'
import { type ChatFilter, type ChatName, type ChatTarget, sectionsOf, targetOf } from './chatRows'
import { ChatCard, HitCard } from './ListCards'

interface Props {
  lists: ChatLists
  /** The last load has failed: what is missing may exist. */
  failed: boolean
  query: string
  filter: ChatFilter
  /** The chat in the pane beside the list. */
  openChat?: ChatName
  pull: Loaded<unknown>['pull']
  onOpen: (chat: ChatName) => void
  onMenu: (chat: ChatTarget) => void
}

/** A text is a section's title. */
type Item = string | ChatRow | MessageHit

/**
 * Gives the list a type for each item, so that views are reused among items of the same layout. A
 * found message is told from a chat by its chatName field, so a chat row must not get a field of
 * that name.
 */
const typeOf = (item: Item) => (typeof item === 'string' ? 'title' : 'chatName' in item ? 'hit' : 'chat')

/**
 * A title is its own key, so two sections shown together need different titles. Chats are keyed by
 * kind and id together, because a meeting, a community and a person may share an id.
 */
const keyOf = (item: Item) =>
  typeof item === 'string' ? item : 'chatName' in item ? item.id : identityOf(targetOf(item))

export function ChatList({ lists, failed, query, filter, openChat, pull, onOpen, onMenu }: Props) {
  const styles = useStyles()
  const router = useRouter()
  const now = useNow()
  const list = useRef<FlashListRef<Item>>(null)
  const search = useSearch(query, searchMessages)
  const term = query.trim()
  // Flattens the sections into one list, each title right before its rows. As sectionsOf drops
  // sections without rows, no lone title remains, and an empty array means that nothing at all
  // passes.
  const items = sectionsOf(lists, filter, query, search.items).flatMap<Item>(({ title, rows }) => [title, ...rows])

  // Another choice of chats is read from its beginning.
  useEffect(() => list.current?.scrollToOffset({ offset: 0, animated: false }), [term, filter])

  const renderItem = ({ item }: ListRenderItemInfo<Item>) => {
    if (typeof item === 'string') {
      return (
        <Text role="heading" level={2} style={styles.title}>
          {item}
        </Text>
      )
    }
    if ('chatName' in item) return <HitCard hit={item} term={term} now={now} onOpen={onOpen} />
    // For a chat row keyOf returns the identity in the same form as identityOf, so the two can be
    // compared.
    const isOpen = !!openChat && identityOf(openChat) === keyOf(item)
    return <ChatCard row={item} term={term} now={now} isOpen={isOpen} onOpen={onOpen} onMenu={onMenu} />
  }

  // One button serves both failures, so the message search and the chat lists are asked again
  // together.
  const retry = () => {
    search.retry()
    return pull.onRefresh()
  }

  // A refresh counts as asking only after a failed load; pulling down on a list that loaded well
  // doesn't bring the spinner into an empty list.
  const isAsking = search.loading || (failed && pull.refreshing)
  // A failed search is reported even below chats that were found, since messages may be lacking. A
  // failed load of the chats is reported only if nothing shows, so chats from an earlier load stay
  // without an error under them. While a new attempt runs, neither is reported.
  const isIncomplete = !isAsking && (search.failed || (failed && items.length === 0))

  // The cases go from the least certain to the most. A failure yields nothing here because the
  // footer tells of it; then comes waiting, and only after that may the list be called empty. The
  // search term goes before the filter, so with both set the words are about the search. The
  // invitation to find a meeting is left for no term and the filter 'all'.
  const renderEmpty = () => {
    if (isIncomplete) return null
    if (isAsking) return <Spinner style={styles.quiet} />
    if (term) return <ListState emptyTitle="Ничего не нашлось" emptyHint="Ни чатов, ни сообщений по этому запросу." />
    if (filter !== 'all') {
      const hint = filter === 'unread' ? 'Непрочитанных нет — всё разобрано.' : 'Везде последнее слово за вами.'
      return <ListState emptyTitle="Здесь пусто" emptyHint={hint} />
    }
    return (
      <View style={styles.quiet}>
        <EmptyAction
          title="Пока тихо"
          body="Чаты появятся, когда вы запишетесь на встречу."
          primary={{ label: 'Найти встречу рядом', onPress: () => router.navigate('/feed') }}
        />
      </View>
    )
  }

  // The count gets the rows without their titles, and an empty array when nothing is searched for,
  // so that the plain chat list isn't taken for results.
  return (
    <>
      <FoundCount of={term ? items.filter(item => typeof item !== 'string') : []} />
      <ListBody
        ref={list}
        data={items}
        keyExtractor={keyOf}
        getItemType={typeOf}
        renderItem={renderItem}
        ListEmptyComponent={renderEmpty()}
        ListFooterComponent={
          isIncomplete ? (
            <ListState
              failed
              errorTitle={search.failed ? 'Не удалось найти сообщения' : 'Не удалось загрузить чаты'}
              onRetry={retry}
            />
          ) : null
        }
        refreshControl={<RefreshControl {...pull} />}
      />
    </>
  )
}

const useStyles = themedStyles(theme => ({
  title: { ...TEXT.sectionTitle(theme), paddingVertical: 8 },
  quiet: { paddingTop: 32 },
}))
