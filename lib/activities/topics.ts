/** What people want to talk about at a meeting: the calls, the limits, and an example for each kind of meeting. */
import { api, path } from '../client/api'
import { createOnce } from '../client/createOnce'
import { deleteRecord } from '../client/deleteRecord'
import type { ActivityTopic, ActivityType } from '../records'

export const TOPICS_PER_PERSON = 3
export const TOPIC_MAX_LENGTH = 200

type TopicsAnswer = { topics?: ActivityTopic[] } | undefined

const PLACEHOLDERS: Partial<Record<ActivityType, string>> = {
  meeting: 'Например: сроки интеграции',
  coffee: 'Например: ваши увлечения',
  dinner: 'Например: любимая кухня',
  sport: 'Например: темп и маршрут',
}

export const topicPlaceholder = (type?: ActivityType): string =>
  (type && PLACEHOLDERS[type]) ?? 'О чём хотите поговорить'

export const listTopics = async (activityId: string): Promise<ActivityTopic[]> =>
  (await api.get<TopicsAnswer>(path`/activities/${activityId}/topics`))?.topics ?? []

/** Gives the whole list, the new ones included. */
export const addTopics = createOnce(
  async (activityId: string, texts: string[]): Promise<ActivityTopic[]> =>
    (await api.post<TopicsAnswer>(path`/activities/${activityId}/topics`, { texts }))?.topics ?? [],
  async (activityId, texts) => {
    const topics = await listTopics(activityId)
    return texts.every(written => topics.some(({ text }) => text === written)) ? topics : undefined
  },
)

export const removeTopic = (activityId: string, topicId: string): Promise<void> =>
  deleteRecord(path`/activities/${activityId}/topics/${topicId}`)
