/*
 * Shows the topics people proposed for one activity and lets them add or remove some. The list is
 * loaded per activity id; adding replaces it with what addTopics resolves to, removing takes the
 * one topic out locally once the service has agreed. Both changes run through the same busy flag.
 * Whether the form is open is local state that also follows two props: openAdd turning true opens
 * it, canAdd turning false closes it. TopicForm is told how much room is left and hands back an
 * array of texts.
 */
import { useEffect, useEffectEvent, useState } from 'react'
import { View } from 'react-native'

import { addTopics, listTopics, removeTopic, TOPICS_PER_PERSON } from '@/lib/activities/topics'
import { useBusy } from '@/lib/async/useBusy'
import { useLoad } from '@/lib/async/useLoad'
import { isGoneOrClosed } from '@/lib/client/api'
import { notifyFailure } from '@/lib/client/problems'
import type { ActivityType } from '@/lib/records'
import { TextLink } from '@/ui/buttons/TextLink'
import { Section } from '@/ui/cards/Section'
import { Avatar } from '@/ui/faces/Avatar'
import { Icon } from '@/ui/icons/Icon'
import { Pressable } from '@/ui/Pressable'
import { FailedRow } from '@/ui/states/FailedRow'
import { Spinner } from '@/ui/states/Spinner'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles, useTheme } from '@/ui/theme'

import { TopicForm } from './TopicForm'

/** The form needs a moment to take its place before the page can scroll to it. */
const FORM_SETTLES_MS = 60

interface Props {
  activityId: string
  /** The viewer may propose topics. */
  canAdd: boolean
  /** The viewer may remove everybody's topics. */
  isHost: boolean
  meId?: string
  /** Opens the form when it turns true. */
  openAdd?: boolean
  activityType?: ActivityType
  /** The form has opened and stands in its place. */
  onFormOpen?: () => void
}

/** What people want to talk about, and the form for more of it. */
export function ActivityTopics({ activityId, canAdd, isHost, meId, openAdd = false, activityType, onFormOpen }: Props) {
  const styles = useStyles()
  const { muted } = useTheme()
  const list = useLoad(() => listTopics(activityId), [activityId], { onFocus: true })
  const topics = list.data
  const [isFormOpen, setIsFormOpen] = useState(false)
  const [busy, whileBusy] = useBusy()
  // The props as of the last render, kept so that a change can be noticed. Because this starts out
  // equal to openAdd, a component mounted with it already true keeps the form closed until it
  // turns true again.
  const [lastOpenAdd, setLastOpenAdd] = useState(openAdd)
  const [lastCanAdd, setLastCanAdd] = useState(canAdd)

  // Setting its own state while rendering makes React render again at once, before the children,
  // so no frame shows the old form state. The comparison ends the loop: on the second pass both
  // values are equal.
  if (openAdd !== lastOpenAdd) {
    setLastOpenAdd(openAdd)
    if (openAdd) setIsFormOpen(true)
  }

  // Only on leaving: after a join the form opens before the page has read that the viewer may add.
  if (canAdd !== lastCanAdd) {
    setLastCanAdd(canAdd)
    if (!canAdd) setIsFormOpen(false)
  }

  // Reads the newest onFormOpen without being a dependency of the effect; otherwise a parent
  // passing a new function on each render would restart the timer.
  const tellFormOpen = useEffectEvent(() => onFormOpen?.())
  useEffect(() => {
    if (!isFormOpen) return
    // If the form closes or the page goes away within these 60 ms, the cleanup cancels the call
    // and nobody scrolls to a form that is gone.
    const timer = setTimeout(() => tellFormOpen(), FORM_SETTLES_MS)
    return () => clearTimeout(timer)
  }, [isFormOpen])

  const submit = (texts: string[]) =>
    whileBusy(async () => {
      try {
        // A failure skips both this and the closing, so the form stays mounted with what was typed
        // and staged.
        list.set(await addTopics(activityId, texts))
        setIsFormOpen(false)
      } catch (error) {
        notifyFailure('Не удалось предложить', error)
      }
    })

  const drop = (topicId: string) =>
    whileBusy(async () => {
      try {
        await removeTopic(activityId, topicId)
        // Filters the list handed to the updater, not the topics of this render, which may be out
        // of date by the time the request ends.
        list.update(shown => shown.filter(({ id }) => id !== topicId))
      } catch {
        notifyFailure('Не удалось убрать')
      }
    })

  // Counts 0 while the list is not there or meId is unknown. If the limit were 3 and two topics
  // were the viewer's, the form would get room for 1; at 3 the add link disappears.
  const mine = topics?.filter(({ author }) => author.id === meId).length ?? 0
  return (
    <Section
      title="О чём поговорим"
      right={canAdd && mine < TOPICS_PER_PERSON && <TextLink label="+ Тема" onPress={() => setIsFormOpen(true)} />}
    >
      {list.state === 'loading' && <Spinner tone="muted" style={styles.waiting} />}
      {list.state === 'failed' &&
        (isGoneOrClosed(list.error) && !canAdd ? (
          <Text style={styles.author}>Темы видны только участникам.</Text>
        ) : (
          <FailedRow text="Темы не загрузились" onRetry={list.retry} />
        ))}
      {topics?.map(({ id, text, author }) => (
        <View key={id} style={styles.topic}>
          <Avatar {...author} size={28} />
          <View style={styles.words}>
            <Text style={styles.text}>{text}</Text>
            <Text style={styles.author}>{author.name}</Text>
          </View>
          {(isHost || author.id === meId) && (
            <Pressable label={`Убрать тему «${text}»`} disabled={busy} hitSlop={10} onPress={() => drop(id)}>
              <Icon name="close" size={18} color={muted} />
            </Pressable>
          )}
        </View>
      ))}
      {topics?.length === 0 && (
        <Text style={styles.author}>{canAdd ? 'Тем пока нет — предложите первую.' : 'Тем пока нет.'}</Text>
      )}
      {isFormOpen && (
        <TopicForm
          room={TOPICS_PER_PERSON - mine}
          activityType={activityType}
          busy={busy}
          // After a join nobody has asked for the keyboard.
          focused={!openAdd}
          onSubmit={submit}
          onCancel={() => setIsFormOpen(false)}
        />
      )}
    </Section>
  )
}

const useStyles = themedStyles(theme => ({
  waiting: { alignSelf: 'flex-start' },
  topic: { flexDirection: 'row', gap: 10 },
  words: { flex: 1, gap: 2 },
  text: TEXT.paragraph(theme),
  author: { ...TEXT.meta(theme), lineHeight: 19 },
}))
