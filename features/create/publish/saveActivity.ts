/**
 * Writes the activity, then what belongs to it, one after another. Only the first write can fail the whole: whatever
 * is lost after it gets a toast that says where to make up for it.
 */
import { watchSession } from '@/lib/account/deviceWipe'
import { readUser } from '@/lib/account/user'
import { startSeries } from '@/lib/activities/after/recaps'
import { invitePeople } from '@/lib/activities/organising'
import { scheduleReminder } from '@/lib/activities/reminder'
import { isHostOf, nounsOf } from '@/lib/activities/rules'
import { addTopics } from '@/lib/activities/topics'
import type { Activity, ActivityWrite } from '@/lib/records'
import { notify } from '@/ui/toast/toast'

import type { ActivityForm } from '../form/activityForm'
import { invitedIds, topicsOf } from '../form/choices'
import { smsInvites, syncHelpers, type SyncResult, syncTripParts } from './sideJobs'

/**
 * The lost count comes first: one part lost of three reads "1 из 3".
 */
const share = ({ lost, total }: SyncResult): string => `${lost} из ${total}`

/** The form on the screen, as its writes know it. */
export interface OpenForm {
  /** Writes the activity itself, and gives what the service says of it now. */
  write: (body: ActivityWrite) => Promise<Partial<Activity> | undefined>
  /**
   * A function rather than a flag, because the form can close while a write is still under way;
   * the answer is needed at the end, not at the start.
   */
  isClosed: () => boolean
}

/**
 * Saves an edit. If `write` rejects, the error goes to the caller and nothing below runs. The
 * syncs after it count their losses instead of rejecting, so a lost leg or helper leaves the saved
 * edit standing and ends in a toast.
 */
export async function saveEdit(
  id: string,
  form: ActivityForm,
  body: ActivityWrite,
  { write, isClosed }: OpenForm,
): Promise<void> {
  // Taken before the first await, so that the later check spans all the writes in between.
  const isSameSession = watchSession()
  const saved = await write(body)

  if (form.type === 'trip') {
    const parts = await syncTripParts(id, form)
    if (parts.lost > 0) {
      notify(
        'Поездка сохранена',
        `Маршрут и жильё доехали не полностью (${share(parts)}). Проверьте на экране поездки.`,
      )
    }
  }
  const rights = await syncHelpers(id, form)
  if (rights.lost > 0) {
    notify('Сохранено', `Права разошлись не полностью (${share(rights)}). Проверьте на экране «Команда».`)
  }
  // Without `form.stored` the user isn't read at all, and no reminder is set.
  const isHost = form.stored && isHostOf(form.stored, (await readUser())?.id)
  if (!isSameSession()) return
  // Later spreads win: what the service answered replaces the sent body and the form's place. When
  // `write` gave undefined, the spread adds nothing and the sent values stand.
  if (isHost) await scheduleReminder(id, { ...body, place: form.place, ...saved })
  if (isClosed()) notify('Правка уже сохранена', 'Она ушла раньше, чем закрылась форма.')
}

/** Gives the new id. Without one in the answer, nothing can follow the activity. */
export async function createActivity(
  form: ActivityForm,
  body: ActivityWrite,
  { write, isClosed }: OpenForm,
): Promise<string | undefined> {
  const isSameSession = watchSession()
  const id = (await write(body))?.id
  // The id goes back even if the session has changed, since the activity exists by then; only the
  // follow-up work is dropped.
  if (!id || !isSameSession()) return id

  const isTrip = form.type === 'trip'
  const { genitive, accusative } = nounsOf(form.type)
  const tell = (lost: string) => notify(isTrip ? 'Поездка создана' : 'Встреча создана', lost)

  // Trips never start a series here, and neither does a form that already has a `seriesId`.
  if (form.weekly && !form.seriesId && !isTrip) {
    await startSeries(id).catch(() =>
      tell('Повторять каждую неделю не включилось — включите, когда соберёте её снова.'),
    )
  }

  const userIds = invitedIds(form)
  if (userIds.length > 0) {
    await invitePeople(id, userIds).catch(() => tell(`Приглашения не ушли — позовите людей на экране ${genitive}.`))
  }

  const rights = await syncHelpers(id, form)
  if (rights.lost > 0) tell(`Назначить помощников не вышло — сделайте это на экране ${genitive}.`)

  // Used for meetings only: a trip takes the branch with its legs and stays, whatever topics the
  // form holds.
  const topics = topicsOf(form)
  if (isTrip) {
    const parts = await syncTripParts(id, form)
    if (parts.lost > 0) tell(`Маршрут и жильё доехали не полностью (${share(parts)}). Допишите на экране поездки.`)
  } else if (topics.length > 0) {
    await addTopics(id, topics).catch(() => tell('Темы обсуждения не доехали — добавьте их на экране встречи.'))
  }

  // Asked a second time, as the session may have changed during the writes above. The reminder and
  // the SMS are then skipped.
  if (!isSameSession()) return id
  const facts = { startsAt: body.startsAt, title: body.title, place: form.place }
  await scheduleReminder(id, facts)
  // A closed form gets this notice instead of the SMS step, so the message app doesn't open over
  // whatever screen the person has moved to.
  if (isClosed()) {
    notify(
      isTrip ? 'Поездка уже опубликована' : 'Встреча уже опубликована',
      `Запрос ушёл раньше, чем закрылась форма. Отменить ${accusative} можно на её экране.`,
    )
  } else if (form.phoneInvitees.length > 0) {
    // `facts` comes last, so the message names the title and start that were sent, even where the
    // form holds them differently.
    await smsInvites(id, { ...form, ...facts }).catch(() =>
      tell(`SMS не открылось — позовите людей на экране ${genitive}.`),
    )
  }
  return id
}
