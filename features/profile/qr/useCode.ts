import { getQrToken } from '@/lib/account/api'
import { useLoad } from '@/lib/async/useLoad'
import { useNow } from '@/lib/async/useNow'
import { HOUR_MS, MINUTE_MS } from '@/lib/durations'

/** A little less than the service's hour. */
const GOOD_FOR_MS = HOUR_MS - MINUTE_MS
const RENEW_EVERY_MS = HOUR_MS / 2

/** The user's personal code. Opened on the way, it may have to outlast a long sleep of the phone, or a long queue. */
export function useCode() {
  const now = useNow()
  const { data, error, retry } = useLoad(async () => ({ askedAt: Date.now(), token: await getQrToken() }), [], {
    revision: Math.floor(now / RENEW_EVERY_MS),
  })
  const token = data && now - data.askedAt < GOOD_FOR_MS ? data.token : undefined
  return { token, hasFailed: !token && error !== undefined, retry }
}
