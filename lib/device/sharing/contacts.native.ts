import { Contact, requestPermissionsAsync } from 'expo-contacts'

import type { PickedContact } from './contactTypes'

/** Lets the person pick one of their contacts; null when they back out. */
export async function pickContact(): Promise<PickedContact | null> {
  // Android lets anybody open the picker, but tells the number only to those who may read contacts.
  const { granted } = await requestPermissionsAsync()
  if (!granted) throw new Error('No access to contacts')
  const contact = await Contact.presentPicker()
  if (!contact) return null
  const [name, phones] = await Promise.all([contact.getFullName(), contact.getPhones()])
  return { name, phones: phones.map(({ number }) => number ?? '') }
}
