/** One post in full, and the discussion under it. */
import { View } from 'react-native'

import { isNotFound } from '@/lib/client/api'
import type { CommunityPost } from '@/lib/records'
import { TextLink } from '@/ui/buttons/TextLink'
import { CenteredPill } from '@/ui/messages/CenteredPill'
import { Header } from '@/ui/screen/Header'
import { ListBody } from '@/ui/screen/ListBody'
import { Screen } from '@/ui/screen/Screen'
import { LiveRegion } from '@/ui/states/LiveRegion'
import { Notice } from '@/ui/states/Notice'
import { Spinner } from '@/ui/states/Spinner'

import { CommentComposer } from './comments/CommentComposer'
import { CommentRow } from './comments/CommentRow'
import { MembersOnlyBar } from './comments/MembersOnlyBar'
import { useDiscussion } from './comments/useDiscussion'
import { useNewestInSight } from './comments/useNewestInSight'
import { PostCard } from './posts/PostCard'
import { commentsLabel } from './posts/postRules'
import { useHeldMenu } from './posts/useHeldMenu'
import { usePostViewer } from './posts/usePostViewer'

/**
 * Chooses the words for an empty list. An empty list does not mean that nobody has commented:
 * someone who may not comment can meet a count of 3 with no comments to show, and then reads the
 * count and who can see them.
 */
function noCommentsText({ commentCount }: CommunityPost, canComment: boolean): string {
  if (canComment) return 'Пока никто не ответил. Начните разговор.'
  return commentCount > 0 ? `${commentsLabel(commentCount)} — видны участникам сообщества` : 'Комментариев пока нет.'
}

export function CommunityPostScreen({ id }: { id: string }) {
  const { post, canComment, comments, error, reload, answered, stopAnswering, submit, actionsFor } = useDiscussion(id)
  const { openMenu, menu } = useHeldMenu(actionsFor)
  // The count is zero as long as the list is not rendered, that is without a post or with an
  // error, so the hook does not take comments for visible before they are.
  const { list, showNewest } = useNewestInSight(post && !error ? comments.items.length : 0)

  // On an error the composer is hidden, not removed, so it stays mounted along with whatever state
  // it holds. The newest comment is brought into sight after `submit` has succeeded; a rejection
  // skips that and goes on to the composer. The bar for others needs the post, as it takes the
  // community's id from it.
  const footer = canComment ? (
    <CommentComposer
      hidden={!!error}
      answered={answered}
      onStopAnswering={stopAnswering}
      onSubmit={text => submit(text).then(showNewest)}
    />
  ) : (
    !error && post && <MembersOnlyBar communityId={post.communityId} />
  )

  // The order of the checks matters. A missing post is a kind of error with its own words and no
  // retry, so it comes first. The general error comes before the check for a post, or a failed
  // first load would leave the spinner turning for good.
  const renderBody = () => {
    if (isNotFound(error)) return <Notice fill text="Публикация не найдена или её сняли." />
    if (error) return <Notice fill text="Не удалось открыть публикацию. Проверьте связь." onRefresh={reload} />
    if (!post) return <Spinner fill />
    // The notice about no comments waits for `isLoaded`; otherwise it would show while they are
    // still on their way.
    return (
      <ListBody
        ref={list}
        data={comments.items}
        keyExtractor={comment => comment.id}
        renderItem={({ item }) => <CommentRow comment={item} onLongPress={openMenu} />}
        ListHeaderComponent={<PostHead post={post} onOlder={comments.loadOlder} />}
        ListEmptyComponent={comments.isLoaded ? <Notice text={noCommentsText(post, canComment)} /> : null}
      />
    )
  }

  return (
    <Screen header={<Header title="Публикация" />} footer={footer}>
      {renderBody()}
      {menu}
    </Screen>
  )
}

/**
 * Scrolls with the comments as the head of their list. The count stands in a live region, so a
 * change of it can be spoken. Without `onOlder` there is nothing earlier to load, and the link is
 * absent.
 */
function PostHead({ post, onOlder }: { post: CommunityPost; onOlder?: () => Promise<void> }) {
  const { openPhoto, viewer } = usePostViewer()
  return (
    <View style={{ gap: 6 }}>
      <PostCard compact post={post} onPhoto={index => openPhoto(post, index)} />
      <LiveRegion>
        <CenteredPill text={post.commentCount > 0 ? commentsLabel(post.commentCount) : 'Начало обсуждения'} />
      </LiveRegion>
      {onOlder && (
        <TextLink label="Показать более ранние" onPress={onOlder} style={{ alignSelf: 'center', marginBottom: 10 }} />
      )}
      {viewer}
    </View>
  )
}
