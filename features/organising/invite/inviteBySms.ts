import { guestLink, type Invited, ownGuestLink } from '@/lib/activities/invitations'
import { opensByLink } from '@/lib/activities/rules'
import { personalInviteText } from '@/lib/activities/texts'
import { notifyRefusal } from '@/lib/client/problems'
import { unlessSilent } from '@/lib/client/whatBecameOf'
import { canSendSms, openSms } from '@/lib/device/sharing/sms'
import { pickPhoneContact } from '@/lib/people/phoneContact'
import { notify } from '@/ui/toast/toast'

/** The public link lets nobody into a meeting for the invited. */
const linkInto = (activity: Invited): Promise<string> =>
  opensByLink(activity) ? guestLink(activity.id) : unlessSilent(ownGuestLink(activity.id))

/** Writes an invitation to somebody from the phone's contacts, for the person to send. */
export async function inviteBySms(activity: Invited): Promise<void> {
  const contact = await pickPhoneContact()
  if (!contact) return
  try {
    if (!(await canSendSms())) return notify('SMS недоступны', 'На этом устройстве нельзя отправить SMS.')
    const link = await linkInto(activity).catch(error => notifyRefusal('Не удалось получить ссылку', error))
    if (link) await openSms([contact.phone], personalInviteText(contact.name, activity, link))
  } catch {
    notify('Контакты недоступны', 'Не удалось открыть список контактов.')
  }
}
