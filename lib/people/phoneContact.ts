import { notify } from '@/ui/toast/toast'

import { pickContact } from '../device/sharing/contacts'

/** Lets the person pick somebody to write to. null when they back out, and after a toast when there is no number. */
export async function pickPhoneContact(): Promise<{ name: string; phone: string } | null> {
  try {
    const contact = await pickContact()
    const phone = contact?.phones.find(Boolean)
    // Android calls a contact without a name by their number.
    if (contact && phone) return { name: contact.phones.includes(contact.name) ? '' : contact.name, phone }
    if (contact) notify('Нет номера', 'У выбранного контакта нет телефона.')
  } catch {
    notify('Контакты недоступны', 'Не удалось открыть список контактов.')
  }
  return null
}
