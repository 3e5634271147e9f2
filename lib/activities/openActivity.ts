import { router } from 'expo-router'

import type { Activity } from '../records'

/** What a press on a meeting's card, row or pin does. */
export const openActivity = ({ id }: Pick<Activity, 'id'>): void =>
  router.push({ pathname: '/activity/[id]', params: { id } })

export const openActivityChat = ({ id, title }: Pick<Activity, 'id' | 'title'>): void =>
  router.push({ pathname: '/activity-chat/[id]', params: { id, name: title } })
