import { useState } from 'react'

import { pickOf } from '@/lib/activities/create/times'
import { notifyFailure } from '@/lib/client/problems'
import { pickDate, pickTime } from '@/lib/device/dialogs/dateTimePicker'
import type { LegKind } from '@/lib/records'
import { pickBooking } from '@/lib/trips/bookings'
import { askForEarlierStart } from '@/lib/trips/earlierStart'
import { atFlightTime, bookingOf, departureAt, type FlightFields, legClock, NO_BOOKING } from '@/lib/trips/plan'

import type { ActivityForm, ChangeForm } from '../form/activityForm'
import { chosenWhen, startOf } from '../form/when'
import { type DraftLeg, missingEnds, newDraftKey, withoutDraft } from './drafts'

export type LegDrafts = ReturnType<typeof useLegDrafts>

/** A leg as it is being typed. */
export interface TypedLeg {
  /** The draft that is edited; null for a new one. */
  key: string | null
  kind: LegKind
  reference: string
  from: string
  to: string
  /** By the clock that everybody reads. */
  at: Date | null
  /** The departure that the directory gave for this number. */
  flightTime: FlightFields['time']
  /** By the host. The directory fills in a flight that was merely opened, too. */
  isTouched: boolean
}

const NEW_LEG: TypedLeg = {
  key: null,
  kind: 'flight',
  reference: '',
  from: '',
  to: '',
  at: null,
  flightTime: null,
  isTouched: false,
}

/** As a draft. `before` is the leg that it changes. */
const fieldsOf = ({ kind, reference, from, to, at, flightTime }: TypedLeg, before?: DraftLeg) => ({
  kind,
  fromTitle: from.trim(),
  toTitle: to.trim(),
  reference: reference.trim() || null,
  // Left out of a stored leg, which would otherwise count as changed.
  flightTime: flightTime ?? undefined,
  ...(at ? departureAt(at, before) : { departAt: '' }),
})

/** A small form that was merely looked at. */
const isBlank = ({ key, reference, from, to, at }: TypedLeg): boolean => !key && !at && !(reference + from + to).trim()

/** The common legs of a trip: the small form that adds and edits one, and their bookings. */
export function useLegDrafts({ day, time, stored, draftLegs }: ActivityForm, change: ChangeForm) {
  /** null while the form is closed. */
  const [typed, setTypedLeg] = useState<TypedLeg | null>(null)
  const [attachingKey, setAttachingKey] = useState<string | null>(null)
  const tripStart = startOf({ day, time, stored })

  const setTyped: typeof setTypedLeg = next => {
    setTypedLeg(next)
    // Ends the wizard's complaint of a half-typed leg, as a change of its other fields does.
    change({})
  }

  const edited = draftLegs.find(({ key }) => key === typed?.key)
  const fields = typed && fieldsOf(typed, edited)
  const canSave = !!fields && missingEnds(fields).length === 0
  const withTyped = (legs: DraftLeg[], newKey: string): DraftLeg[] => {
    if (!fields) return legs
    if (!typed.key) return [...legs, { key: newKey, ...fields, ...NO_BOOKING }]
    return legs.map(leg => (leg.key === typed.key ? { ...leg, ...fields } : leg))
  }
  /** A leg without a date of its own leaves as the trip begins, a flight at its own time that day. */
  const dated = (leg: DraftLeg): DraftLeg =>
    leg.departAt ? leg : { ...leg, ...departureAt(atFlightTime(tripStart, leg.flightTime)) }
  /** With what stands in the form, whole or not, not yet saved there. */
  const all = (typed?.isTouched && !isBlank(typed) ? withTyped(draftLegs, 'typed') : draftLegs).map(dated)

  const update = (patch: (leg: TypedLeg) => Partial<TypedLeg>) => setTyped(leg => leg && { ...leg, ...patch(leg) })
  const changeDraft = (key: string, patch: Partial<DraftLeg>) =>
    change(form => ({ draftLegs: form.draftLegs.map(leg => (leg.key === key ? { ...leg, ...patch } : leg)) }))

  const open = (draft?: DraftLeg) => {
    if (!draft) return setTyped(NEW_LEG)
    const { key, kind, reference, fromTitle: from, toTitle: to, flightTime = null } = draft
    setTyped({ ...NEW_LEG, key, kind, reference: reference ?? '', from, to, at: legClock(draft), flightTime })
  }
  const close = () => setTyped(null)

  const edit = (patch: Partial<TypedLeg>) =>
    update(leg => {
      const { kind, reference } = { ...leg, ...patch }
      const isSameFlight = kind === leg.kind && reference === leg.reference
      return { ...patch, isTouched: true, flightTime: isSameFlight ? leg.flightTime : null }
    })

  const fillFromFlight = ({ from, to, time: flightTime }: FlightFields) =>
    update(({ at }) => ({ from, to, flightTime, at: at && atFlightTime(at, flightTime) }))

  const pickLegWhen = async () => {
    const date = await pickDate(typed?.at ?? tripStart)
    const at = date && !typed?.flightTime ? await pickTime(date) : date
    if (at) update(({ flightTime }) => ({ at: atFlightTime(at, flightTime), isTouched: true }))
  }

  const moveStart = async (before: string, after: string) => {
    const start = await askForEarlierStart(tripStart, before, after)
    if (start) change(chosenWhen(pickOf(start)))
  }

  const save = () => {
    if (!canSave) return
    const newKey = newDraftKey()
    change(form => ({ draftLegs: withTyped(form.draftLegs, newKey) }))
    close()
    if (edited?.id) void moveStart(edited.departAt, fields.departAt)
  }

  /** People change a leg and go on. */
  const takeTyped = () => {
    if (typed?.isTouched && edited) save()
  }

  const remove = (key: string) => {
    change(form => ({ draftLegs: withoutDraft(form.draftLegs, key) }))
    setTyped(leg => (leg?.key === key ? null : leg))
  }

  const attachBooking = async (key: string) => {
    setAttachingKey(key)
    const file = await pickBooking().catch(error => notifyFailure('Не получилось прикрепить', error))
    if (file) changeDraft(key, bookingOf(file))
    setAttachingKey(null)
  }

  return {
    typed,
    attachingKey,
    all,
    dated,
    open,
    close,
    edit,
    fillFromFlight,
    pickLegWhen,
    canSave,
    save,
    takeTyped,
    remove,
    attachBooking,
  }
}
