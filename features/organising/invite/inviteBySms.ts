import { asItIsNow, guestLink } from '@/lib/activities/invitations'
import { personalInviteText } from '@/lib/activities/texts'
import { canSendSms, openSms } from '@/lib/device/sharing/sms'
import { pickPhoneContact } from '@/lib/people/phoneContact'
import type { Activity } from '@/lib/records'
import { notify } from '@/ui/toast/toast'

/** Writes an invitation to somebody from the phone's contacts, for the person to send. */
export async function inviteBySms(activity: Pick<Activity, 'id' | 'title' | 'startsAt' | 'place'>): Promise<void> {
  const contact = await pickPhoneContact()
  if (!contact) return
  try {
    if (!(await canSendSms())) return notify('SMS недоступны', 'На этом устройстве нельзя отправить SMS.')
    const [current, link] = await Promise.all([asItIsNow(activity), guestLink(activity.id)])
    await openSms([contact.phone], personalInviteText(contact.name, current, link))
  } catch {
    notify('Контакты недоступны', 'Не удалось открыть список контактов.')
  }
}
