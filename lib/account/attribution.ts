/** Who or what brought a newcomer: remembered from links until the sign-in that tells the service. */
import { withinTime } from '../async/waiting'
import { deleteSecret, readSecret, writeSecret } from '../device/files/secureStore'
import type { Attribution } from '../records'

const KEY = 'vl_pending_referral'
const VALID_MS = 2_592_000_000
const READ_LIMIT_MS = 3000
const MAX_LENGTH = 64

/** Reads `ref` and the UTM parameters of a link, the app's own or a public one; null when they name no source. */
export function parseAttribution(link: string): Attribution | null {
  try {
    const query = new URL(link).searchParams
    const read = (name: string): string | undefined => {
      const [value = '', ...others] = query.getAll(name)
      return others.length === 0 ? value.trim().slice(0, MAX_LENGTH) || undefined : undefined
    }
    const attribution: Attribution = {
      ref: read('ref'),
      utmSource: read('utm_source'),
      utmMedium: read('utm_medium'),
      utmCampaign: read('utm_campaign'),
    }
    return attribution.ref || attribution.utmSource ? attribution : null
  } catch {
    return null
  }
}

async function readStored(): Promise<Attribution | null> {
  try {
    const json = await readSecret(KEY)
    if (!json) return null
    const { at, ...attribution }: Attribution & { at?: number } = JSON.parse(json)
    if (at && Date.now() - at <= VALID_MS) return attribution
    await clearAttribution()
  } catch {}
  return null
}

/** The first attribution wins for 30 days. */
export async function rememberAttribution(attribution: Attribution): Promise<void> {
  if (await readStored()) return
  await writeSecret(KEY, JSON.stringify({ ...attribution, at: Date.now() })).catch(() => {})
}

/** What a sign-in sends along: empty when nothing is stored or the store is slow. */
export const pendingAttribution = async (): Promise<Attribution> =>
  (await withinTime(readStored(), READ_LIMIT_MS, null)) ?? {}

export const clearAttribution = (): Promise<void> => deleteSecret(KEY).catch(() => {})
