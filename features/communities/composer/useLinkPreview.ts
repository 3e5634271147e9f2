import { useEffect, useState } from 'react'

import type { LinkPreview } from '@/lib/records'
import { firstUrl } from '@/lib/text/firstUrl'

import { peekLinkPreview } from '../api'

const PAUSE_MS = 500

/** The preview of a text's first link, asked for once that link has stopped changing. */
export function useLinkPreview(text: string, initial: LinkPreview | null = null): LinkPreview | null {
  const link = firstUrl(text)
  const [preview, setPreview] = useState(initial)

  useEffect(() => {
    if (!link) return
    let outdated = false
    const timer = setTimeout(async () => {
      const found = await peekLinkPreview(link)
      if (found && !outdated) setPreview(found)
    }, PAUSE_MS)
    return () => {
      outdated = true
      clearTimeout(timer)
    }
  }, [link])

  return preview?.url === link ? preview : null
}
