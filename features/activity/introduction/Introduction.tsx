/*
 * Assembles the top blocks and picks between the host's panel and the texts for guests. `isHost`
 * tells who the viewer is, `isActingHost` whether the page is now shown to them as a host. The
 * mode switch depends on the first, so a host who looks at the guest's page can still switch back.
 */
import { HostModeSwitch } from '@/features/organising/HostModeSwitch'
import { HostViewPanel } from '@/features/organising/HostViewPanel'
import { openProfile } from '@/lib/people/person'

import type { ActivityPage } from '../frame/usePage'
import { LiveHostPanel } from '../live/LiveHostPanel'
import { HostCard } from './HostCard'
import { HowItWillBeBlock } from './HowItWillBeBlock'
import { JoinedActions } from './JoinedActions'
import { PageHead } from './PageHead'
import { WhyBlock } from './WhyBlock'

/** The top of the page: what it is, who hosts it and why to come. Hosts get their own panel in place of the why. */
export function Introduction({ page }: { page: ActivityPage }) {
  const { activity, now, hostMode } = page
  const { isHost, isActingHost, joined, isOpen } = page.view
  // Once the activity is no longer open, an acting host gets `WhyBlock` in place of the panel, as
  // guests do.
  const showsPanel = isActingHost && isOpen
  return (
    <>
      <PageHead activity={activity} now={now} canSetPlace={isHost && isOpen} />
      {activity.type !== 'trip' && <HostCard host={activity.host} onPress={() => openProfile(activity.host.id)} />}
      {isHost && isOpen && <HostModeSwitch value={hostMode} onChange={page.setHostMode} />}
      {showsPanel && <HostViewPanel activity={activity} now={now} onShare={page.share} />}
      <LiveHostPanel
        activity={activity}
        now={now}
        isHost={isActingHost}
        meId={page.meId}
        onAddPhoto={page.photos.add}
      />
      {!showsPanel && <WhyBlock activity={activity} />}
      {!showsPanel && <HowItWillBeBlock activity={activity} isHost={isActingHost} />}
      {(joined || isActingHost) && isOpen && <JoinedActions activity={activity} isHost={isActingHost} />}
    </>
  )
}
