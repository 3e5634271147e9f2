/** Nicknames proposed from the user's name, in Latin letters. */

const LATIN: Record<string, string> = {
  а: 'a',
  б: 'b',
  в: 'v',
  г: 'g',
  д: 'd',
  е: 'e',
  ё: 'e',
  ж: 'zh',
  з: 'z',
  и: 'i',
  й: 'y',
  к: 'k',
  л: 'l',
  м: 'm',
  н: 'n',
  о: 'o',
  п: 'p',
  р: 'r',
  с: 's',
  т: 't',
  у: 'u',
  ф: 'f',
  х: 'kh',
  ц: 'ts',
  ч: 'ch',
  ш: 'sh',
  щ: 'sch',
  ы: 'y',
  э: 'e',
  ю: 'yu',
  я: 'ya',
}

/** The service takes no longer ones. */
const NICKNAME_MAX = 20

/** 2 to 20 characters; "user" for a name that leaves fewer. */
export function slugNickname(name: string): string {
  const latin = [...name.trim().toLowerCase()].map(letter => LATIN[letter] ?? letter).join('')
  const slug = latin.replace(/[^a-z0-9_.]/g, '').slice(0, NICKNAME_MAX)
  return slug.length >= 2 ? slug : 'user'
}

/** The plain nickname, then four with a number behind it. */
export function nicknameCandidates(name: string, random: () => number = Math.random): string[] {
  const slug = slugNickname(name)
  const numbered = Array.from({ length: 4 }, () => {
    const number = String(10 + Math.floor(random() * 9990))
    return slug.slice(0, NICKNAME_MAX - number.length) + number
  })
  return [slug, ...numbered]
}
