import { useState } from 'react'

import type { CommunityPost } from '@/lib/records'
import { PhotoViewer } from '@/ui/photos/PhotoViewer'

/** All photos of a post over the whole screen. `viewer` belongs into the screen's tree. */
export function usePostViewer() {
  const [shown, setShown] = useState<{ urls: string[]; publicUrl?: string }>()
  return {
    openPhoto: ({ photoUrls }: CommunityPost, index: number) =>
      setShown({ urls: photoUrls, publicUrl: photoUrls[index] }),
    viewer: <PhotoViewer {...shown} visible={!!shown} onClose={() => setShown(undefined)} />,
  }
}
