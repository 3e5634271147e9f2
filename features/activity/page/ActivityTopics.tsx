import { useCallback, useEffect, useEffectEvent, useState } from 'react'
import { ActivityIndicator, View } from 'react-native'

import { problemMessage } from '@/lib/client/problems'
import type { ActivityTopic, ActivityType } from '@/lib/records'
import { createLatestOnly } from '@/lib/client/requests'
import { Avatar } from '@/ui/faces/Avatar'
import { Icon } from '@/ui/Icon'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { Fonts, themedStyles, Type, useTheme } from '@/ui/theme'
import { notify } from '@/ui/toast'

import { addTopics, listTopics, removeTopic, TOPICS_PER_PERSON } from '../topics'
import { Section } from './Section'
import { TextLink } from './TextLink'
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
  onAddClosed?: () => void
  activityType?: ActivityType
  /** The form has opened and stands in its place. */
  onFormOpen?: () => void
}

/** What people want to talk about, and the form for more of it. */
export function ActivityTopics({
  activityId,
  canAdd,
  isHost,
  meId,
  openAdd = false,
  onAddClosed,
  activityType,
  onFormOpen,
}: Props) {
  const styles = useStyles()
  const { muted } = useTheme()
  const [topics, setTopics] = useState<ActivityTopic[]>()
  const [isFormOpen, setIsFormOpen] = useState(false)
  const [busy, setBusy] = useState(false)
  const [lastOpenAdd, setLastOpenAdd] = useState(openAdd)
  // An answer from before the viewer's last change would hide that change.
  const [beginList] = useState(createLatestOnly)

  if (openAdd !== lastOpenAdd) {
    setLastOpenAdd(openAdd)
    if (openAdd) setIsFormOpen(true)
  }

  const load = useCallback(() => {
    const isLatest = beginList()
    const show = (list: ActivityTopic[]) => {
      if (isLatest()) setTopics(list)
    }
    return listTopics(activityId).then(show, () => show([]))
  }, [activityId, beginList])

  useEffect(() => void load(), [load])

  const tellFormOpen = useEffectEvent(() => onFormOpen?.())
  useEffect(() => {
    if (!isFormOpen) return
    const timer = setTimeout(() => tellFormOpen(), FORM_SETTLES_MS)
    return () => clearTimeout(timer)
  }, [isFormOpen])

  const closeForm = () => {
    setIsFormOpen(false)
    onAddClosed?.()
  }

  const submit = async (texts: string[]) => {
    setBusy(true)
    try {
      const list = await addTopics(activityId, texts)
      beginList()
      setTopics(list)
      closeForm()
    } catch (error) {
      notify('Не удалось предложить', problemMessage(error) || 'Попробуйте ещё раз.')
    }
    setBusy(false)
  }

  const drop = async (topicId: string) => {
    setBusy(true)
    try {
      await removeTopic(activityId, topicId)
      await load()
    } catch {
      notify('Не удалось убрать', 'Попробуйте ещё раз.')
    }
    setBusy(false)
  }

  const mine = topics?.filter(({ author }) => author.id === meId).length ?? 0
  return (
    <Section
      title="О чём поговорим"
      right={canAdd && mine < TOPICS_PER_PERSON && <TextLink label="+ Тема" onPress={() => setIsFormOpen(true)} />}
    >
      {!topics && <ActivityIndicator color={muted} style={styles.waiting} />}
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
          onSubmit={submit}
          onCancel={closeForm}
        />
      )}
    </Section>
  )
}

const useStyles = themedStyles(theme => ({
  waiting: { alignSelf: 'flex-start' },
  topic: { flexDirection: 'row', gap: 10 },
  words: { flex: 1, gap: 2 },
  text: { fontFamily: Fonts.semiBold, fontSize: Type.bodyStrong, lineHeight: 21, color: theme.ink },
  author: { fontFamily: Fonts.medium, fontSize: Type.meta, lineHeight: 19, color: theme.muted },
}))
