/** The first tab's other side: the posts of the newsletters, to read or to hear. */
import { type ReactNode, useState } from 'react'
import { FlatList, RefreshControl, ScrollView, StyleSheet, View } from 'react-native'

import type { NewsSource } from '@/lib/records'
import { Pill } from '@/ui/pills/Pill'
import { useLayout } from '@/ui/screen/layout'
import { useBodyScroll } from '@/ui/screen/useBodyScroll'
import { ListState } from '@/ui/states/ListState'
import { Spinner } from '@/ui/states/Spinner'

import { NewsPost } from './feed/NewsPost'
import { useNewsList } from './feed/useNewsList'

/**
 * `all` exists for the chips only: the filter lets everything through before it would compare it
 * with a post's source.
 */
type SourceChoice = NewsSource | 'all'

/**
 * The keys are compared with a post's `source`, and the order is that of the chips. A post whose
 * source matches none of the three still shows under the first.
 */
const NEWS_SOURCES: { key: SourceChoice; label: string }[] = [
  { key: 'all', label: 'Все' },
  { key: 'hifi', label: 'Hi-Fi' },
  { key: 'biz', label: 'Business Development' },
  { key: 'net', label: 'Networking' },
]

interface Props {
  /** Stands first in the row of newsletters. */
  leading?: ReactNode
}

/**
 * The chips narrow the posts already loaded, without a request. The empty state belongs to the
 * narrowed list, so it also shows for a newsletter without posts while others have some.
 */
export function NewsFeed({ leading }: Props) {
  const { loading, failed, retry, posts, pull, onLiked, onDismiss, onRemoved } = useNewsList()
  // Kept by this component alone: a feed mounted anew starts with all newsletters.
  const [source, setSource] = useState<SourceChoice>('all')
  // The list's style goes in here and comes back within `props`. These are spread last on the
  // list, so they win over a prop of the same name.
  const { edge, props } = useBodyScroll(styles.list)
  return (
    <>
      <ChipRow>
        {leading}
        {NEWS_SOURCES.map(({ key, label }) => (
          <Pill
            key={key}
            label={label}
            spoken={`Рассылка: ${label}`}
            selected={key === source}
            onPress={() => setSource(key)}
          />
        ))}
      </ChipRow>
      {edge}
      {/* Not a list that reuses its rows: a card keeps its jobs and a half-written report. */}
      <FlatList
        data={posts.filter(post => source === 'all' || post.source === source)}
        renderItem={({ item }) => (
          <NewsPost post={item} onLiked={onLiked} onDismiss={onDismiss} onRemoved={onRemoved} />
        )}
        initialNumToRender={4}
        ListEmptyComponent={
          loading ? (
            <Spinner fill />
          ) : (
            <ListState
              failed={failed}
              onRetry={retry}
              errorTitle="Не удалось загрузить новости"
              emptyTitle="Новостей пока нет"
              emptyHint="Потяните вниз, чтобы обновить."
            />
          )
        }
        refreshControl={<RefreshControl {...pull} />}
        keyboardShouldPersistTaps="handled"
        {...props}
      />
    </>
  )
}

/** Scrolls sideways; on a wide window, where a mouse could not, it wraps. */
function ChipRow({ children }: { children: ReactNode }) {
  const { wide } = useLayout()
  if (wide) return <View style={[styles.chips, styles.wrapping]}>{children}</View>
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      style={styles.row}
      contentContainerStyle={styles.chips}
    >
      {children}
    </ScrollView>
  )
}

/**
 * A `ScrollView` grows by default, so `row` turns that off, or the chips would take height from
 * the posts. `flexGrow` on `list` lets the spinner and the empty state fill the space.
 */
const styles = StyleSheet.create({
  row: { flexGrow: 0, flexShrink: 0 },
  chips: { alignItems: 'center', gap: 8, paddingBottom: 8, paddingHorizontal: 20 },
  wrapping: { flexDirection: 'row', flexWrap: 'wrap' },
  list: { flexGrow: 1, gap: 16, paddingBottom: 130 },
})
