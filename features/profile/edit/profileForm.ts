/** The profile as its editor holds it, and what of that goes to the service. */
import { isoToMasked, toIsoDate } from '@/lib/account/birthDate'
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
  /** Typed, but not yet among the others. */
  ownInterest: string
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
    ownInterest: '',
    nickname: user.nickname ?? '',
    gender: user.gender ?? null,
    birthDate: isoToMasked(user.birthDate),
    country,
    city: normalizeCity(country, user.city) ?? user.city ?? '',
  }
}

/** Folded, the chosen interests come first and a few others fill the line. */
export function interestChips(chosen: readonly string[], showsAll: boolean): string[] {
  if (showsAll) return [...new Set([...INTEREST_OPTIONS, ...chosen])]
  return [...new Set([...chosen, ...INTEREST_OPTIONS])].slice(0, Math.max(FOLDED_INTERESTS, chosen.length))
}

/** The typed interest joins the others; one that is there already stays in its field. */
export function withOwnInterest(form: ProfileForm): ProfileForm {
  const tag = form.ownInterest.trim()
  if (!tag || form.interests.includes(tag)) return form
  return { ...form, interests: [...form.interests, tag], ownInterest: '' }
}

function areaOf(form: ProfileForm): Pick<ProfileForm, 'country' | 'city'> {
  const country = normalizeCountry(form.country) ?? form.country.trim()
  return { country, city: normalizeCity(country, form.city) ?? form.city.trim() }
}

/** The first thing that keeps the form from being saved. */
export function formProblem(form: ProfileForm, nicknameStatus: NicknameStatus): string | null {
  const nickname = typedNickname(form.nickname)
  const problem = nickname && nicknameProblem(nickname, nicknameStatus, 'Никнейм: минимум 2 символа')
  if (problem) return problem
  if (form.birthDate.trim() && !toIsoDate(form.birthDate)) return 'Дата рождения в формате ДД-ММ-ГГГГ'
  const isForeign = Object.values(areaOf(form)).some(name => name && !isCyrillicName(name))
  return isForeign ? 'Страну и город — по-русски, из списка' : null
}

/**
 * What is left undefined stays as stored. The name and the area go only when changed: the form shows them joined and
 * respelt, and would turn the first name «Анна Мария» into «Анна».
 */
export function profileWrite(form: ProfileForm, opened: ProfileForm, avatarUrl: string | null): ProfileWrite {
  const { first, last } = splitName(form.name.trim() === opened.name.trim() ? '' : form.name)
  const { country, city } = areaOf(form)
  return {
    avatarUrl,
    bio: form.bio.trim() || null,
    interestTags: withOwnInterest(form).interests,
    firstName: first || undefined,
    lastName: last || undefined,
    nickname: typedNickname(form.nickname) || undefined,
    gender: form.gender ?? undefined,
    birthDate: toIsoDate(form.birthDate) ?? undefined,
    country: (form.country !== opened.country && country) || undefined,
    city: (form.city !== opened.city && city) || undefined,
  }
}
