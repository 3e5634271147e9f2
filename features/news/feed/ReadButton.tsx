import { useState } from 'react'

import { openInAppBrowser } from '@/lib/device/links/openLink'
import type { NewsItem } from '@/lib/records'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { Icon } from '@/ui/icons/Icon'
import { useStillOpen } from '@/ui/screen/useStillOpen'
import { Spinner } from '@/ui/states/Spinner'
import { useTheme } from '@/ui/theme'

import { fetchNewsFull } from '../api'
import { useCardButton } from './useCardButton'
import { useJob } from './useJob'

/** Opens the full material, which the service may have to prepare first. */
export function ReadButton({ post }: { post: NewsItem }) {
  const { ink } = useTheme()
  const cardButton = useCardButton()
  const isStillOpen = useStillOpen()
  const [fetchedUrl, setFetchedUrl] = useState<string>()
  const [running, run] = useJob('Не удалось открыть материал')
  const knownUrl = (post.fullReady && post.url) || fetchedUrl
  const isFetching = running && !knownUrl

  const read = async () => {
    const url = knownUrl ?? (await fetchNewsFull(post.id))
    setFetchedUrl(url)
    // It takes minutes at times. Whoever has gone on to another screen finds it ready on their return.
    if (isStillOpen()) await openInAppBrowser(url)
  }

  const label = isFetching ? 'Загрузка' : 'Прочитать'
  return (
    <SecondaryAction
      size="sm"
      grow
      label={label}
      accessibilityLabel={`${label}: ${post.title}`}
      left={isFetching ? <Spinner aria-hidden /> : <Icon name="link" size={16} color={ink} />}
      disabled={isFetching}
      onPress={() => run(read)}
      style={cardButton}
    />
  )
}
