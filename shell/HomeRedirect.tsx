import { Redirect } from 'expo-router'

import { useAuth } from '@/lib/account/session'

/** The bare start of the app. The gate shows the wait for a session, and leads on whoever has one. */
export const HomeRedirect = () => (useAuth().status === 'signedOut' ? <Redirect href="/onboarding" /> : null)
