import { Redirect } from 'expo-router'
import { useEffect, useState } from 'react'

import { rememberAttribution } from '@/lib/account/attribution'

import { LoadingScreen } from '@/ui/states/LoadingScreen'

/** The service refuses a sign-in that brings a longer one, so a made-up link would lock the user out. */
const MAX_CODE_LENGTH = 64

/** Remembers who invited the user, then goes on to the app's start. */
export function InvitationLink({ code }: { code: string }) {
  const isCode = code !== '' && code.length <= MAX_CODE_LENGTH
  const [stored, setStored] = useState(false)

  useEffect(() => {
    if (!isCode) return
    let left = false
    void rememberAttribution({ ref: code }).then(() => {
      if (!left) setStored(true)
    })
    return () => {
      left = true
    }
  }, [isCode, code])

  return stored || !isCode ? <Redirect href="/" /> : <LoadingScreen />
}
