import { guestLink, type Invited } from '@/lib/activities/invitations'
import { personalInviteText } from '@/lib/activities/texts'
import { canSendSms, openSms } from '@/lib/device/sharing/sms'
import { pickPhoneContact } from '@/lib/people/phoneContact'
import { notify } from '@/ui/toast/toast'

/** Writes an invitation to somebody from the phone's contacts, for the person to send. */
export async function inviteBySms(activity: Invited): Promise<void> {
  const contact = await pickPhoneContact()
  if (!contact) return
  try {
    if (!(await canSendSms())) return notify('SMS недоступны', 'На этом устройстве нельзя отправить SMS.')
    await openSms([contact.phone], personalInviteText(contact.name, activity, await guestLink(activity.id)))
  } catch {
    notify('Контакты недоступны', 'Не удалось открыть список контактов.')
  }
}
