import { useState } from 'react'

import { changeAtOnce } from '@/lib/async/changeAtOnce'
import { useLoad } from '@/lib/async/useLoad'
import { changePushSettings, getPushSettings } from '@/lib/notifications/api'
import type { NotificationSettings } from '@/lib/records'

const ALL_ON: NotificationSettings = {
  invites: true,
  activityUpdates: true,
  afterMeeting: true,
  messages: true,
  communities: true,
}

/** The switches work from the first moment: all are on until the service says otherwise. */
export function usePushSettings() {
  const saved = useLoad(getPushSettings, [])
  /** Lies over what is saved, so that an answer about one switch doesn't throw another one back. */
  const [switched, setSwitched] = useState<Partial<NotificationSettings>>({})
  const settings = { ...ALL_ON, ...saved.data, ...switched }

  const change = (key: keyof NotificationSettings, value: boolean) =>
    changeAtOnce({
      record: `push:${key}`,
      from: settings[key],
      to: value,
      show: shown => setSwitched(others => ({ ...others, [key]: shown })),
      send: async () => {
        const answer = await changePushSettings({ [key]: value })
        if (answer) saved.set({ ...saved.data, ...answer })
        return answer?.[key]
      },
    }).catch(() => {})

  return { settings, change }
}
