/** The posts of a community, page by page, and for its writers the composer beneath them. */
import type { FlashListRef } from '@shopify/flash-list'
import { router } from 'expo-router'
import { useRef } from 'react'
import { View } from 'react-native'

import { isNotFound } from '@/lib/client/api'
import type { CommunityPost } from '@/lib/records'
import { Header } from '@/ui/screen/Header'
import { ListBody } from '@/ui/screen/ListBody'
import { Screen } from '@/ui/screen/Screen'
import { Notice } from '@/ui/states/Notice'
import { Spinner } from '@/ui/states/Spinner'
import { Spoken } from '@/ui/states/Spoken'

import { PostComposer } from './composer/PostComposer'
import { callMeeting } from './page/CommunityDock'
import { PostCard } from './posts/PostCard'
import { useHeldMenu } from './posts/useHeldMenu'
import { usePosts } from './posts/usePosts'
import { usePostViewer } from './posts/usePostViewer'

/**
 * Everything about the posts comes from `usePosts`; this component only joins it to the list, the
 * composers, the held menu and the photo viewer. `scrollTo` goes the other way: the hook is given
 * it so that it can move a list it doesn't hold.
 */
export function CommunityPosts({ id }: { id: string }) {
  const list = useRef<FlashListRef<CommunityPost>>(null)
  // The list is looked up inside the frame, not when the call is made, so a list that has mounted
  // or gone by then is met as it is. Without one the call does nothing.
  const scrollTo = (index: number) =>
    requestAnimationFrame(() => {
      // Zero and anything below it go to the very top, padding included, while an index of 3
      // brings up the fourth post. `scrollToIndex` returns a promise, and its failure is dropped
      // because a missed scroll needs no message.
      if (index > 0) list.current?.scrollToIndex({ index, animated: true }).catch(() => {})
      else list.current?.scrollToOffset({ offset: 0, animated: true })
    })

  const { posts, canWrite, isOpeningEdit, edited, stopEditing, submit, submitted, actionsFor } = usePosts(id, scrollTo)
  const { openMenu, menu } = useHeldMenu(actionsFor)
  const { openPhoto, viewer } = usePostViewer()

  // An edit doesn't replace the composer for new posts: that one stays mounted but hidden, so its
  // unsent draft is there again once the edit ends. The `key` gives each edited post a composer of
  // its own; without it, going from one edit straight to another would keep the first post's text.
  const composer = canWrite && (
    <>
      {isOpeningEdit && <Spinner style={{ marginVertical: 10 }} />}
      <PostComposer hidden={!!edited} onSubmit={submit} onEditEnd={stopEditing} />
      {edited && <PostComposer key={edited.id} edited={edited} onSubmit={submit} onEditEnd={stopEditing} />}
    </>
  )

  // Only the loading state takes the list away. A failed load leaves `data` undefined, which
  // becomes an empty list, so the error appears through `ListEmptyComponent`; if posts are already
  // there, they stay and the error isn't drawn.
  return (
    <Screen header={<Header title="Публикации" />} footer={composer}>
      {posts.state === 'loading' ? (
        <Spinner fill />
      ) : (
        <ListBody
          ref={list}
          testID="posts"
          // The first post brings the rest.
          style={{ paddingTop: 2 }}
          data={posts.data?.items ?? []}
          keyExtractor={post => post.id}
          renderItem={({ item: post }) => (
            <View style={{ paddingVertical: 6 }}>
              <PostCard
                post={post}
                onPress={() => router.push({ pathname: '/community-post/[id]', params: { id: post.id } })}
                onLongPress={anchor => openMenu(post, anchor)}
                onPhoto={index => openPhoto(post, index)}
                onGather={canWrite ? () => callMeeting(id) : undefined}
              />
            </View>
          )}
          onEndReached={posts.loadMore}
          onEndReachedThreshold={0.4}
          ListEmptyComponent={<NoPosts error={posts.error} canWrite={canWrite} onRefresh={posts.reload} />}
          ListFooterComponent={posts.loadingMore ? <Spinner size="small" style={{ marginTop: 10 }} /> : null}
        />
      )}
      <Spoken>{submitted && `Опубликовано: ${submitted.text}`}</Spoken>
      {menu}
      {viewer}
    </Screen>
  )
}

function NoPosts({ error, canWrite, onRefresh }: { error: unknown; canWrite: boolean; onRefresh: () => unknown }) {
  // This must come before the general check, which a missing community would pass too, and then
  // the notice would offer a reload.
  if (isNotFound(error)) return <Notice text="Сообщество не найдено — возможно, его закрыли." />
  if (error) return <Notice text="Не удалось загрузить публикации. Проверьте связь." onRefresh={onRefresh} />
  return canWrite ? (
    <Notice text="Публикаций пока нет. Первая — это обычно «зачем мы здесь собрались»." />
  ) : (
    <Notice text="Публикаций пока нет. Здесь появятся объявления сообщества." />
  )
}
