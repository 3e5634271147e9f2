import { useState } from 'react'

import { PRIVACY_DEFAULTS } from '@/features/onboarding/privacy'
import { getPrivacy, savePrivacy } from '@/lib/account/api'
import { watchSession } from '@/lib/account/deviceWipe'
import { useAuth } from '@/lib/account/session'
import { useLoad } from '@/lib/async/useLoad'
import { unlessSilent } from '@/lib/client/whatBecameOf'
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

  const keep = (privacy: Privacy) => {
    stored.set(privacy)
    if (user) setUser({ id: user.id, privacy })
  }

  const send = async (change: Partial<Privacy>) => {
    const isSameSession = watchSession()
    // Another device may have changed it since the settings were opened here.
    const before = await unlessSilent(getPrivacy())
    stored.set(before)
    if (isSameSession()) keep(await savePrivacy({ ...before, ...change }))
  }

  const onChange = async (change: Partial<Privacy>) => {
    setSending(change)
    await send(change).catch(() => {
      notifyNotSaved()
      // It may have arrived all the same.
      void stored.reload()
    })
    setSending(undefined)
  }

  const privacy = { ...(stored.data ?? user?.privacy ?? PRIVACY_DEFAULTS), ...sending }
  return { privacy, disabled: sending !== undefined, onChange }
}
