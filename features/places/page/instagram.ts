/** Small places often give their Instagram profile as their site. */
import { openAppLink } from '@/lib/device/links/openLink'
import { notify } from '@/ui/toast/toast'

/**
 * The slash right after the host keeps out longer hosts that merely begin with it, and the nick
 * must end at `/`, `?`, `#` or the end of the link.
 */
const PROFILE = /^https?:\/\/(?:www\.)?instagram\.com\/([a-z\d._]+)(?:[/?#]|$)/i
const NO_PROFILE = /^(p|reel|explore|stories)$/i

/**
 * A link to a post matches the first pattern with «p» as its nick, which the second one turns into
 * null.
 */
export function instagramNick(link: string): string | null {
  const nick = PROFILE.exec(link)?.[1]
  return nick && !NO_PROFILE.test(nick) ? nick : null
}

export const openInstagram = (nick: string, link: string): Promise<void> =>
  openAppLink(`instagram://user?username=${nick}`, link).catch(() => notify('Не удалось открыть ссылку'))
