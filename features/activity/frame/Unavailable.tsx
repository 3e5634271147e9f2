/*
 * Picks the words by the kind of failure and offers a way out: another try when the network
 * failed, and the link to the feed. In a pane FeedLink draws nothing, so a meeting that is gone
 * leaves the words alone.
 */
import { GONE_TITLE, type LoadFailure } from '@/lib/activities/texts'
import { useBusy } from '@/lib/async/useBusy'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { Screen } from '@/ui/screen/Screen'
import { StateBlock } from '@/ui/states/StateBlock'

import { FeedLink } from './FeedLink'
import { TopBar } from './TopBar'

/**
 * Typed as a Record, so a new kind of LoadFailure does not compile until it has its words here.
 */
const TEXTS: Record<LoadFailure, { title: string; body: string }> = {
  gone: {
    title: GONE_TITLE,
    body: 'Если она для приглашённых, попросите того, кто позвал, пригласить вас лично.',
  },
  network: { title: 'Не удалось загрузить встречу', body: 'Проверьте связь.' },
}

interface Props {
  failure: LoadFailure
  asPane: boolean
  /**
   * Not used for 'gone', where no button is drawn.
   */
  onRetry: () => Promise<void>
}

/** Stands in for an activity that could not be loaded. */
export function Unavailable({ failure, asPane, onRetry }: Props) {
  const [retrying, whileRetrying] = useBusy()
  return (
    <Screen header={<TopBar asPane={asPane} />}>
      <StateBlock {...TEXTS[failure]}>
        {failure === 'network' && (
          <SecondaryAction label="Обновить" loading={retrying} onPress={() => whileRetrying(onRetry)} />
        )}
        <FeedLink label="К неделе" asPane={asPane} />
      </StateBlock>
    </Screen>
  )
}
