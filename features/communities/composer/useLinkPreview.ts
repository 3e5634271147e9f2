import { useEffect, useState } from 'react'

import { askAfterPause } from '@/lib/async/waiting'
import { peekLinkPreview } from '@/lib/communities/posts'
import type { LinkPreview } from '@/lib/records'
import { firstUrl } from '@/lib/text/firstUrl'

const PAUSE_MS = 500

/** The preview of a text's first link, asked for once that link has stopped changing. */
export function useLinkPreview(text: string, initial: LinkPreview | null = null): LinkPreview | null {
  const link = firstUrl(text)
  const [preview, setPreview] = useState(initial)

  useEffect(() => {
    if (!link) return
    const ask = () => peekLinkPreview(link)
    return askAfterPause(PAUSE_MS, ask, found => {
      if (found) setPreview(found)
    })
  }, [link])

  return preview?.url === link ? preview : null
}
