import { View } from 'react-native'

import { SecondaryAction } from '@/ui/buttons/SecondaryAction'

import { FeedTitle } from './FeedTitle'

/** Stands where the meetings would, when neither the service nor the device had any. */
export const LoadFailure = ({ onRetry }: { onRetry: () => unknown }) => (
  <View style={{ gap: 16 }}>
    <FeedTitle>Не удалось загрузить неделю</FeedTitle>
    <SecondaryAction label="Обновить" onPress={onRetry} />
  </View>
)
