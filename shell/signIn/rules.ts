/** What the sign-in takes for an address, a code and a link. */

export const CODE_LENGTH = 6

export const isEmail = (text: string): boolean => /^[^@\s]+@[^@\s]+\.[^@\s]+$/.test(text.trim())

export const codeDigits = (text: string): string => text.replace(/\D/g, '').slice(0, CODE_LENGTH)

/** The first code in a text, standing apart from other digits and Latin letters. */
export const findCode = (text: string): string | undefined => /\b\d{6}\b/.exec(text)?.[0]

/** The address and the code of a sign-in link; null unless it carries both. */
export function readSignInLink({ email, code }: Record<string, unknown>): { email: string; code: string } | null {
  if (typeof email !== 'string' || typeof code !== 'string') return null
  const link = { email: email.trim(), code: code.replace(/\D/g, '') }
  return link.email && link.code.length === CODE_LENGTH ? link : null
}

/** The code is whole, and a newcomer has given a name. */
export const canCheck = ({ code, name, needsName }: { code: string; name: string; needsName: boolean }): boolean =>
  code.length === CODE_LENGTH && (!needsName || !!name.trim())
