/** The profile as its editor holds it, and what of that goes to the service. */
import { birthDateProblem, isoToMasked, toIsoDate } from '@/lib/account/birthDate'
import { nicknameProblem, type NicknameStatus, typedNickname } from '@/lib/account/nicknameCheck'
import { isCyrillicName, normalizeCity, normalizeCountry } from '@/lib/geo/cities'
import { INTEREST_OPTIONS } from '@/lib/people/interests'
import type { Gender, ProfileWrite, User } from '@/lib/records'

export const BIO_MAX = 160

const FOLDED_INTERESTS = 5

export interface ProfileForm {
  name: string
  bio: string
  interests: string[]
  nickname: string
  gender: Gender | null
  /** As typed: 15-03-1990. */
  birthDate: string
  country: string
  city: string
}

export function splitName(name: string): { first: string; last: string } {
  const [first = '', ...rest] = name.trim().split(/\s+/)
  return { first, last: rest.join(' ') }
}

export function formOf(user: User): ProfileForm {
  const { first, last } = splitName(user.name ?? '')
  const country = normalizeCountry(user.country) ?? user.country ?? ''
  return {
    // Of «Анна Мария» without a last name, the rest of the whole name is no last name.
    name: [user.firstName ?? first, user.lastName ?? (user.firstName === user.name ? '' : last)]
      .filter(Boolean)
      .join(' '),
    bio: user.bio ?? '',
    interests: user.interestTags ?? [],
    nickname: user.nickname ?? '',
    gender: user.gender ?? null,
    birthDate: isoToMasked(user.birthDate),
    country,
    city: normalizeCity(country, user.city) ?? user.city ?? '',
  }
}

/** Interests that were switched on or off in the form. */
export type Switched = ReadonlyMap<string, boolean>

export const withSwitched = (interests: string[], switched: Switched): string[] => [
  ...interests.filter(tag => !switched.has(tag)),
  ...[...switched.keys()].filter(tag => switched.get(tag)),
]

/** Folded, the chosen interests come first and a few others fill the line. */
export function interestChips(chosen: readonly string[], showsAll: boolean): string[] {
  if (showsAll) return [...new Set([...INTEREST_OPTIONS, ...chosen])]
  return [...new Set([...chosen, ...INTEREST_OPTIONS])].slice(0, Math.max(FOLDED_INTERESTS, chosen.length))
}

/** Blanks around a text change nothing. */
const comparable = (value: ProfileForm[keyof ProfileForm]): string =>
  JSON.stringify(typeof value === 'string' ? value.trim() : value)

/**
 * Only what differs from the user's record. The rest may be newer at the service, and the form shows some of it in
 * another shape: the first name «Анна Мария» would become «Анна».
 */
function changesOf(form: ProfileForm, user: User): Partial<ProfileForm> {
  const country = normalizeCountry(form.country) ?? form.country.trim()
  const city = normalizeCity(country, form.city) ?? form.city.trim()
  const typed = { ...form, country, city }
  const known = formOf(user)
  const changed = (Object.keys(typed) as (keyof ProfileForm)[]).filter(
    field => comparable(typed[field]) !== comparable(known[field]),
  )
  return Object.fromEntries(changed.map(field => [field, typed[field]]))
}

/** The first thing that keeps the form from being saved. */
export function formProblem(form: ProfileForm, user: User, nicknameStatus: NicknameStatus): string | null {
  const { nickname = '', birthDate = '', country, city } = changesOf(form, user)
  const typed = typedNickname(nickname)
  const problem = typed && nicknameProblem(typed, nicknameStatus, 'Никнейм: минимум 2 символа')
  if (problem) return problem
  if (birthDate.trim() && !toIsoDate(birthDate)) return birthDateProblem(birthDate)
  // An empty city isn't sent: the stored one would stand in the new country.
  if (country && city === '') return 'Выберите город'
  const isForeign = [country, city].some(name => name && !isCyrillicName(name))
  return isForeign ? 'Страну и город — по-русски, из списка' : null
}

/** What is left undefined stays as stored. A name of one word takes the last name away; no other empty field does. */
export function profileWrite(form: ProfileForm, user: User): ProfileWrite {
  const { name = '', bio, nickname = '', gender, birthDate = '', country, city } = changesOf(form, user)
  const { first, last } = splitName(name)
  return {
    bio: bio === undefined ? undefined : bio.trim() || null,
    firstName: first || undefined,
    // There may be none to take away, and an empty text may be refused.
    lastName: first && (last || user.lastName) ? last : undefined,
    nickname: typedNickname(nickname) || undefined,
    gender: gender ?? undefined,
    birthDate: toIsoDate(birthDate) ?? undefined,
    country: country || undefined,
    city: city || undefined,
  }
}
