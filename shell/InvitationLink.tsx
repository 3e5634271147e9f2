import { rememberAttribution } from '@/lib/account/attribution'
import { useWhileFocused } from '@/lib/async/focus'
import { useLoad } from '@/lib/async/useLoad'
import { goBack } from '@/ui/screen/goBack'
import { LoadingScreen } from '@/ui/states/LoadingScreen'

/** The service refuses a sign-in that brings a longer one, so a made-up link would lock the user out. */
const MAX_CODE_LENGTH = 64

/**
 * Remembers who invited the user, then goes on to the app's start. A link that is opened in the running app leads back
 * to where the user was: an open form would not outlive the start.
 */
export function InvitationLink({ code }: { code: string }) {
  const isCode = code !== '' && code.length <= MAX_CODE_LENGTH
  const { state } = useLoad(() => rememberAttribution({ ref: code }), [code], { enabled: isCode, once: true })
  useWhileFocused(() => void goBack(), !isCode || state !== 'loading')

  return <LoadingScreen />
}
