/*
 * Lists the legs of the journey and lets the host type one leg at a time. The list comes from
 * `draftLegs`, while the leg being typed and the actions on both belong to `legs`. Opening a row
 * or the add button sets `typed`, which replaces that button with the form; the form then edits,
 * saves or closes through the same object. Bookings are attached from the rows, not from the form.
 */
import { LegKindChips } from '@/features/trips/LegKindChips'
import { LOCKED_ROUTE_HINT, useFlightLookup } from '@/features/trips/useFlightLookup'
import { useToday } from '@/lib/async/useNow'
import type { LegKind } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { dayAndMonth, formatClock, formatWhen } from '@/lib/text/format'
import { BOOKING_HINT } from '@/lib/trips/bookings'
import { LEG_EMOJI, LEG_LABEL, legClock } from '@/lib/trips/plan'
import { ActionRow } from '@/ui/buttons/ActionRow'
import { IconButton } from '@/ui/buttons/IconButton'
import { PickerField } from '@/ui/fields/PickerField'
import { TextField } from '@/ui/fields/TextField'
import { LiveRegion } from '@/ui/states/LiveRegion'
import { Spinner } from '@/ui/states/Spinner'

import { Field, Hint } from '../fields/Field'
import { ListedRow } from '../fields/ListedRow'
import { DraftCard } from './DraftCard'
import type { DraftLeg } from './drafts'
import type { LegDrafts, TypedLeg } from './useLegDrafts'

/**
 * Limits the chips of the form alone; a row looks up its emoji and label by whatever kind the leg
 * has.
 */
const OFFERED_KINDS: LegKind[] = ['flight', 'train', 'bus', 'car', 'own']

export function StepRoute({ draftLegs, legs }: { draftLegs: DraftLeg[]; legs: LegDrafts }) {
  const { typed, attachingKey, dated, open, remove, attachBooking } = legs
  const today = useToday()
  // The form is keyed by the typed leg, so going from one leg straight to another mounts a new
  // form and the flight lookup doesn't carry its state over.
  return (
    <Field label="Как добираемся">
      {draftLegs.map(leg => {
        const { key, kind, fromTitle, toTitle, reference, bookingUrl, bookingName } = leg
        // A leg without a date of its own has no `departAt`, so it passes through `dated` before
        // its clock is read. If there is still no departure, formatWhen isn't called and the
        // detail line has no time.
        const departure = legClock(dated(leg))
        const when = departure && formatWhen(departure, today)
        // One booking is attached at a time. While attachingKey is 'draft-2', that row shows a
        // spinner and the paperclip of 'draft-1' is disabled. The clip stays muted until the leg
        // has a bookingUrl.
        return (
          <ListedRow
            key={key}
            mark={LEG_EMOJI[kind]}
            title={`${fromTitle} → ${toTitle}`}
            detail={dotted(LEG_LABEL[kind], reference, when, bookingName && `📎 ${bookingName}`)}
            edit={{ label: `Править отрезок ${fromTitle} — ${toTitle}`, onPress: () => open(leg) }}
            action={
              attachingKey === key ? (
                <Spinner />
              ) : (
                <IconButton
                  size={18}
                  icon="paperclip"
                  muted={!bookingUrl}
                  label={bookingName ? `Бронь: ${bookingName}` : 'Прикрепить бронь'}
                  disabled={attachingKey !== null}
                  onPress={() => attachBooking(key)}
                />
              )
            }
            removeLabel="Убрать отрезок"
            onRemove={() => remove(key)}
          />
        )
      })}
      {draftLegs.length > 0 && <Hint>{BOOKING_HINT}</Hint>}
      {typed ? (
        <LegForm key={typed.key} typed={typed} legs={legs} />
      ) : (
        <ActionRow dashed icon="plus" label="Добавить отрезок" onPress={open} />
      )}
    </Field>
  )
}

function LegForm({ typed, legs }: { typed: TypedLeg; legs: LegDrafts }) {
  const { key, kind, reference, from, to, at } = typed
  const { edit, fillFromFlight, pickLegWhen, canSave, save, close } = legs
  // The lookup follows kind and reference and hands what it finds to fillFromFlight. While
  // `locked` is set both ends are read-only, so typing can't make them disagree with the flight,
  // and a hint explains why. The date field isn't tied to the lock. Messages of the lookup sit in
  // an alert region so that a screen reader announces them.
  const { hint, locked } = useFlightLookup(kind, reference, fillFromFlight)
  // A typed leg with a key is one from the list, so its button says «Сохранить»; without a key it
  // is new and will be added.
  return (
    <DraftCard saveLabel={key ? 'Сохранить' : 'Добавить'} canSave={canSave} onSave={save} onCancel={close}>
      <LegKindChips kinds={OFFERED_KINDS} value={kind} onChange={chosen => edit({ kind: chosen })} />
      <TextField
        accessibilityLabel="Номер рейса или брони"
        placeholder="Номер рейса или брони"
        value={reference}
        onChangeText={text => edit({ reference: text })}
      />
      {!!hint && (
        <LiveRegion role="alert">
          <Hint>{hint}</Hint>
        </LiveRegion>
      )}
      <PickerField
        icon="calendar"
        placeholder="Дата отправления"
        value={at && dotted(dayAndMonth(at), formatClock(at))}
        onPress={pickLegWhen}
      />
      <TextField
        accessibilityLabel="Откуда"
        placeholder="Откуда — Москва, SVO"
        editable={!locked}
        value={from}
        onChangeText={text => edit({ from: text })}
      />
      <TextField
        accessibilityLabel="Куда"
        placeholder="Куда — Тбилиси, TBS"
        editable={!locked}
        value={to}
        onChangeText={text => edit({ to: text })}
      />
      {locked && <Hint>{LOCKED_ROUTE_HINT}</Hint>}
    </DraftCard>
  )
}
