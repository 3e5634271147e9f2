import { Redirect } from 'expo-router'

import { rememberAttribution } from '@/lib/account/attribution'
import { useLoad } from '@/lib/async/useLoad'
import { LoadingScreen } from '@/ui/states/LoadingScreen'

/** The service refuses a sign-in that brings a longer one, so a made-up link would lock the user out. */
const MAX_CODE_LENGTH = 64

/** Remembers who invited the user, then goes on to the app's start. */
export function InvitationLink({ code }: { code: string }) {
  const isCode = code !== '' && code.length <= MAX_CODE_LENGTH
  const { state } = useLoad(() => rememberAttribution({ ref: code }), [code], { enabled: isCode, once: true })

  return isCode && state === 'loading' ? <LoadingScreen /> : <Redirect href="/" />
}
