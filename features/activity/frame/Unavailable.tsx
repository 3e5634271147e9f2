import { GONE_TITLE, type LoadFailure } from '@/lib/activities/texts'
import { useBusy } from '@/lib/async/useBusy'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { Screen } from '@/ui/screen/Screen'
import { StateBlock } from '@/ui/states/StateBlock'

import { FeedLink } from './FeedLink'
import { TopBar } from './TopBar'

/** `left`: a meeting for the invited has closed behind the viewer. */
type Reason = LoadFailure | 'left'

const TEXTS: Record<Reason, { title: string; body: string }> = {
  gone: {
    title: GONE_TITLE,
    body: 'Её видят только приглашённые. Попросите того, кто позвал, пригласить вас лично.',
  },
  left: { title: 'Вы вышли из встречи', body: 'Её видят только приглашённые.' },
  network: { title: 'Не удалось загрузить встречу', body: 'Проверьте связь.' },
}

interface Props {
  failure: Reason
  asPane: boolean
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
