/** Says why the others may not see the user, with the figures of the task for whoever is asked for help. */
import { useStore } from '@/lib/async/store'
import { useLoad } from '@/lib/async/useLoad'
import { locationServicesEnabled } from '@/lib/geo/location'
import { TextLink } from '@/ui/buttons/TextLink'

import { isStale, LIVE_POLL_MS } from '../positions'
import { taskPulseSnapshot, trackingStats } from '../recording/counters'
import { recordProfile } from '../recording/sharedActivity'
import { queuedCount } from '../recording/tables'
import { uploads } from '../recording/upload'
import { openRemedy } from '../sharing/remedies'
import { MapCard } from './MapCard'
import { describePulse, describeStats, unseenWarning } from './texts'
import type { LiveMapData } from './useLiveMap'

/**
 * The queue and the counters fall back to 0 and null, so that a failed read of either doesn't hide
 * the hint. The profile and the location services have no such fallback: a failure there fails the
 * whole reading.
 */
const readHealth = async () => ({
  queued: await queuedCount().catch(() => 0),
  stats: await trackingStats().catch(() => null),
  profile: await recordProfile(),
  areServicesOn: await locationServicesEnabled(),
  pulse: taskPulseSnapshot(),
})

interface Props {
  map: Pick<LiveMapData, 'mine' | 'error' | 'isPolling'>
}

/** For those who share. */
export function StatusHint({ map: { mine, error, isPolling } }: Props) {
  // Reads anew at the pace of the live poll, and only while the map is polling.
  const health = useLoad(readHealth, [], {
    enabled: isPolling,
    everyMs: LIVE_POLL_MS,
    follows: useStore(uploads),
  }).data
  // Stays silent while the user's own position is fresh. During an error too, since the sheet
  // below already explains that.
  if (!health || error || (mine && !isStale(mine))) return null
  const { queued, stats, profile, areServicesOn, pulse } = health
  // Without counters the warning stands alone, with no lines of figures.
  return (
    <MapCard
      shrinks
      title={unseenWarning(mine, queued, areServicesOn)}
      lines={stats ? [describeStats(stats.now, profile), describePulse(stats.now.ctx, pulse)] : []}
    >
      {!areServicesOn && (
        <TextLink underlined label="Открыть настройки геолокации" onPress={() => openRemedy('location-settings')} />
      )}
    </MapCard>
  )
}
