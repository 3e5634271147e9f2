import { useRef, useState } from 'react'

import { changeAtOnce } from '@/lib/async/changeAtOnce'
import { useLoad } from '@/lib/async/useLoad'
import { ifAnswered } from '@/lib/client/whatBecameOf'
import { HOUR_MS } from '@/lib/durations'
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
  const saved = useLoad(getPushSettings, [], { hears: [], goodForMs: HOUR_MS, stored: async () => ALL_ON })
  /** Those still being sent, shown over the saved ones: the answer about one switch must not turn another back. */
  const [switched, setSwitched] = useState<Partial<NotificationSettings>>({})
  const lastCall = useRef(0)
  const settings = { ...ALL_ON, ...saved.data, ...switched }

  const change = (key: keyof NotificationSettings, value: boolean) =>
    changeAtOnce({
      record: `push:${key}`,
      from: settings[key],
      to: value,
      show: (shown, isSettled) =>
        setSwitched(({ [key]: _, ...others }) => (isSettled ? others : { ...others, [key]: shown })),
      send: async () => {
        const call = ++lastCall.current
        const answer = await changePushSettings({ [key]: value }).catch(async error => {
          // It may have arrived all the same.
          await ifAnswered(saved.reload())
          throw error
        })
        // A late answer may not know of the switches that were pressed after its own.
        const others = call === lastCall.current ? answer : undefined
        saved.update(known => ({ ...known, ...others, [key]: answer?.[key] ?? value }))
        return answer?.[key]
      },
    }).catch(() => {})

  return { settings, change }
}
