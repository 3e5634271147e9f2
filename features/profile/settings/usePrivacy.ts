import { useState } from 'react'

import { PRIVACY_DEFAULTS } from '@/features/onboarding/privacy'
import { getPrivacy, savePrivacy } from '@/lib/account/api'
import { useAuth } from '@/lib/account/session'
import { useLatest } from '@/lib/async/useLatest'
import { useLoad } from '@/lib/async/useLoad'
import type { Privacy } from '@/lib/records'

import { notifyNotSaved } from './notSaved'

/**
 * The privacy switches. The service takes only all three at once, so a change is built on what it holds, never on the
 * session's copy: an old one would make a closed profile public again.
 */
export function usePrivacy() {
  const { user, setUser } = useAuth()
  const stored = useLoad(getPrivacy, [])
  const [sending, setSending] = useState<Partial<Privacy>>()
  const keepInSession = useLatest((privacy: Privacy) => user && setUser({ ...user, privacy }))

  const send = async (change: Partial<Privacy>) => {
    // Another device may have changed it since the settings were opened here.
    const before = await getPrivacy()
    stored.set(before)
    const saved = await savePrivacy({ ...before, ...change })
    stored.set(saved)
    keepInSession(saved)
  }

  const onChange = async (change: Partial<Privacy>) => {
    setSending(change)
    await send(change).catch(notifyNotSaved)
    setSending(undefined)
  }

  const privacy = { ...(stored.data ?? user?.privacy ?? PRIVACY_DEFAULTS), ...sending }
  return { privacy, disabled: sending !== undefined, onChange }
}
