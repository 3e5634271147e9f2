import type { PersonBasics } from '@/lib/records'

/** What stands for a person without a photo: their initials, else the first letter or digit of their name. */
export function faceLetters({ initials, name }: Partial<PersonBasics>): string {
  const letters = initials || /[\p{L}\p{N}]/u.exec(name ?? '')?.[0] || '?'
  return Array.from(letters).slice(0, 2).join('').toUpperCase()
}
