/** Which routes a session allows. */
import type { Session } from '@/lib/account/session'

/** The first segments of what people without a session may see. */
const PUBLIC = ['', 'index', 'onboarding', 'login', 'auth']

/** Only an explicit false sends a user back into the first steps. */
export const isProfileIncomplete = ({ user }: Session): boolean => user?.profileComplete === false

/** Where the current route has to give way to; null when it may stay. */
export function redirectFor(session: Session, [first = '', ...rest]: string[]) {
  const isPublic = PUBLIC.includes(first)
  const isStep = first === 'onboarding' && rest.length > 0
  switch (session.status) {
    case 'loading':
      return null
    case 'signedOut':
      return isPublic && !isStep ? null : '/onboarding'
    case 'signedIn':
      if (isStep) return null
      if (isProfileIncomplete(session)) return '/onboarding/resume'
      return isPublic ? '/feed' : null
  }
}
