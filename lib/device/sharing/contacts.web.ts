import type { PickedContact } from './contactTypes'

/** Browsers on phones have it; TypeScript's list does not. */
interface ContactPicker {
  select: (fields: ['name', 'tel']) => Promise<{ name?: string[]; tel?: string[] }[]>
}

/** Lets the person pick one of their contacts; null when they back out. Rejects where the browser has no contacts. */
export async function pickContact(): Promise<PickedContact | null> {
  const { contacts } = navigator as Navigator & { contacts?: ContactPicker }
  if (!contacts) throw new Error('This browser has no contacts')
  const [contact] = await contacts.select(['name', 'tel'])
  return contact ? { name: contact.name?.[0] ?? '', phones: contact.tel ?? [] } : null
}
