import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { LiveRegion } from '@/ui/states/LiveRegion'

import { FeedTitle } from './FeedTitle'

/** Stands where the meetings would, when neither the service nor the device had any. */
export const LoadFailure = ({ onRetry }: { onRetry: () => unknown }) => (
  <LiveRegion style={{ gap: 16 }}>
    <FeedTitle>Не удалось загрузить неделю</FeedTitle>
    <SecondaryAction label="Обновить" onPress={onRetry} />
  </LiveRegion>
)
