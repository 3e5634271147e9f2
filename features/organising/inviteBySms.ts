import { personalInviteText } from '@/features/activity/texts'
import { pickContact } from '@/lib/device/contacts'
import { canSendSms, openSms } from '@/lib/device/sms'
import type { Activity } from '@/lib/records'
import { notify } from '@/ui/toast'

import { guestLink } from './invitations'

/** Writes an invitation to somebody from the phone's contacts, for the person to send. */
export async function inviteBySms(activity: Pick<Activity, 'id' | 'title' | 'startsAt' | 'place'>): Promise<void> {
  try {
    const contact = await pickContact()
    if (!contact) return
    const phone = contact.phones.find(Boolean)
    if (!phone) return notify('Нет номера', 'У выбранного контакта нет телефона.')
    if (!(await canSendSms())) return notify('SMS недоступны', 'На этом устройстве нельзя отправить SMS.')
    await openSms([phone], personalInviteText(contact.name, activity, await guestLink(activity.id)))
  } catch {
    notify('Контакты недоступны', 'Не удалось открыть список контактов.')
  }
}
