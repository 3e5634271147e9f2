/** The state of a leg's form: typing, the flight directory, the ticket, and saving. */
import { useState } from 'react'

import { useAuth } from '@/lib/account/session'
import { getActivity } from '@/lib/activities/api'
import { changeSettings } from '@/lib/activities/organising'
import { scheduleReminder } from '@/lib/activities/reminder'
import { isHostOf } from '@/lib/activities/rules'
import { useBusy } from '@/lib/async/useBusy'
import { useLoad } from '@/lib/async/useLoad'
import { CHECK_CONNECTION, notifyFailure } from '@/lib/client/problems'
import { ifAnswered } from '@/lib/client/whatBecameOf'
import { pickDate, pickTime } from '@/lib/device/dialogs/dateTimePicker'
import { toMs } from '@/lib/text/format'
import { pickBooking } from '@/lib/trips/bookings'
import { askForEarlierStart } from '@/lib/trips/earlierStart'
import { bookingOf, changeLeg, departureAt, listLegs } from '@/lib/trips/plan'
import { useSaveForm } from '@/ui/fields/useSaveForm'
import { notify } from '@/ui/toast/toast'

import { useFlightLookup } from '../useFlightLookup'
import { addLegOnce } from './addLegOnce'
import { clockOf, draftOf, type LegDraft, legWrite, NEW_LEG, withFlight } from './legDraft'

export interface LegAddress {
  activityId: string
  /** The leg to change; without it one is added. */
  legId?: string
  /** The new leg is the user's own, not a common one. */
  mine: boolean
}

/** What the form of a stored leg starts from. One that is gone leaves it empty. */
export const useStoredLeg = ({ activityId, legId }: LegAddress) =>
  useLoad(
    async signal => {
      const legs = await listLegs(activityId).catch(error => {
        // An aborted load stays silent; the error is thrown on either way, so the load still
        // counts as failed.
        if (!signal.aborted) notify('Не удалось открыть отрезок', CHECK_CONNECTION)
        throw error
      })
      const leg = legs.find(({ id }) => id === legId)
      return leg ? draftOf(leg) : NEW_LEG
    },
    [activityId, legId],
    { enabled: !!legId, once: true },
  )

/**
 * Every edit lands in `draft`, and each render derives from it both the leg to send and the errors
 * to show. `useSaveForm` gets the check and the sending.
 */
export function useLegForm({ activityId, legId, mine }: LegAddress, initial: LegDraft) {
  const meId = useAuth().user?.id
  const [draft, setDraft] = useState(initial)
  /** By the user. The directory fills in a flight that was merely opened, too. */
  const [isTouched, setTouched] = useState(false)
  // Made once for the form's whole life: `addLegOnce` must be the same function on each try to
  // avoid adding twice, and `changeLeg` needs the leg as it was at first.
  const [write] = useState(() =>
    legId ? changeLeg(activityId, legId, legWrite(initial)) : addLegOnce(activityId, { mine, meId }),
  )
  const [tried, setTried] = useState(false)
  const [attaching, whileAttaching] = useBusy()
  // Uses `setDraft` rather than `change`, so a looked-up flight doesn't count as the user's edit.
  const lookup = useFlightLookup(draft.kind, draft.reference, flight => setDraft(last => withFlight(last, flight)))

  const change = (fields: Partial<LegDraft>) => {
    setDraft(last => ({ ...last, ...fields }))
    setTouched(true)
  }

  const pickDeparture = async () => {
    // The time picker starts from the chosen day. Backing out of either one leaves the departure
    // alone.
    const day = await pickDate(clockOf(draft))
    const clock = day && (await pickTime(day))
    if (clock) change({ departure: departureAt(clock, draft.departure) })
  }

  const attach = async () => {
    if (attaching) return
    const file = await whileAttaching(pickBooking).catch(error => notifyFailure('Не удалось приложить', error))
    // Without a file the old booking stays.
    if (file) change({ booking: bookingOf(file) })
  }

  /** For a common leg, which may leave before its guests are there. */
  const moveStart = async (before: string, after: string) => {
    // Read anew, because the question and the reminder need the start as it is now.
    const activity = await ifAnswered(getActivity(activityId))
    const start = activity && (await askForEarlierStart(activity.startsAt, before, after))
    if (!start) return
    const startsAt = start.toISOString()
    await changeSettings(activityId, { startsAt })
    // Comes after the change, so a refused one leaves the reminder as it was. Only the host gets
    // it moved.
    if (isHostOf(activity, meId)) await scheduleReminder(activityId, { ...activity, startsAt })
  }

  // Titles are trimmed here, so one made of spaces fails the check as empty.
  const leg = legWrite(draft)
  // A running upload counts as typed, so closing asks before it is lost.
  const saving = useSaveForm({
    typed: isTouched || attaching,
    check: () => {
      setTried(true)
      return !!leg.fromTitle && !!leg.toTitle && !!leg.departAt
    },
    send: async () => {
      const { userId } = await write(leg)
      const { departAt } = legWrite(initial)
      // Only a stored common leg that now leaves earlier goes on: 12:00 moved to 10:00 does, 10:00
      // to 12:00 does not. `userId` comes from the saved leg, not from `mine`.
      if (!legId || userId || toMs(leg.departAt) >= toMs(departAt)) return
      // The leg is saved by now.
      await moveStart(departAt, leg.departAt).catch(error =>
        notifyFailure('Не удалось перенести начало поездки', error),
      )
    },
  })

  // Silent until the first try to save; afterwards each message goes as soon as its field is
  // filled.
  const missing = (value: unknown, text: string) => (tried && !value ? text : undefined)
  const errors = {
    from: missing(draft.from.trim(), 'Укажите, откуда'),
    to: missing(draft.to.trim(), 'Укажите, куда'),
    departure: missing(draft.departure, 'Выберите дату и время'),
  }

  return { draft, change, errors, lookup, pickDeparture, attaching, attach, ...saving }
}
