/** How a post is put into words and tiles. */
import { counted } from '@/lib/text/format'

/** Of a press on a post or a comment that opens its menu. */
export const HOLD_MS = 350

const MOST_TILES = 4

const VIDEO_LINK = /youtube\.com|youtu\.be|vimeo\.com|rutube\.ru|vkvideo\.ru|vk\.(com|ru)\/video/i

export const isVideoLink = (url: string): boolean => VIDEO_LINK.test(url)

export const commentsLabel = (count: number): string => counted(count, 'комментарий', 'комментария', 'комментариев')

interface PhotoTile {
  url: string
  shape: 'whole' | 'square' | 'band'
  /** How many photos have no tile; said on the last one. */
  more: number
}

/** Squares in pairs; a photo without a partner takes the full width. */
export function photoTiles(urls: readonly string[]): PhotoTile[] {
  const shown = urls.slice(0, MOST_TILES)
  return shown.map((url, index) => {
    const isLast = index === shown.length - 1
    const isAlone = isLast && index % 2 === 0
    return {
      url,
      shape: !isAlone ? 'square' : index === 0 ? 'whole' : 'band',
      more: isLast ? urls.length - shown.length : 0,
    }
  })
}
