import { nounsOf } from '@/lib/activities/rules'
import { TopBar, type TopBarProps } from './TopBar'
import type { ActivityPage } from './usePage'

/** The top bar of a loaded activity, with sharing and the viewer's actions. */
export function PageTopBar({ page, ...bar }: TopBarProps & { page: ActivityPage }) {
  const nouns = nounsOf(page.activity.type)
  return (
    <TopBar
      asPane={page.asPane}
      onShare={page.share}
      shareLabel={`Поделиться ${nouns.instrumental}`}
      onMore={page.openActions}
      moreLabel={page.actionsLabel}
      {...bar}
    />
  )
}
