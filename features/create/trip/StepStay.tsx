/*
 * Lists where the travellers will live and adds a stay through a small form. Its typed values,
 * place results and actions come from `stays`, while the stays already added come from the form. A
 * row can be removed but not reopened for editing.
 */
import type { Day, Place } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { dateFromKey, formatRange, metersLabel } from '@/lib/text/format'
import { ActionRow } from '@/ui/buttons/ActionRow'
import { TextField } from '@/ui/fields/TextField'

import { Field, Hint } from '../fields/Field'
import { ListedRow } from '../fields/ListedRow'
import { ResultList } from '../fields/ResultList'
import type { ActivityForm } from '../form/activityForm'
import { PLACES_SHOWN } from '../lookups/usePlaceLookup'
import { DraftCard } from './DraftCard'
import type { StayDrafts } from './useStayDrafts'

type Props = Pick<ActivityForm, 'day' | 'endDay' | 'draftStays'> & { stays: StayDrafts }

/**
 * The distance joins the name here, which leaves the second line to the address alone.
 */
const wordsOf = ({ name, distanceMeters, address }: Place) => ({
  title: dotted(name, metersLabel(distanceMeters)),
  detail: address,
})

/**
 * Day keys have to become dates before they can be formatted. This serves both the dates of a
 * single stay and those of the whole trip.
 */
const daysFrom = (first: Day, last: Day): string => formatRange(dateFromKey(first), dateFromKey(last))

export function StepStay({ day, endDay, draftStays, stays }: Props) {
  // Typing in the title also sets `isPicked` to false, since the text may no longer name the place
  // picked from the results; typing an address leaves that flag alone. Cancelling patches only
  // `isOpen`.
  const { isOpen, title, address, results, edit, pick, canAdd, add, remove } = stays
  // The form has no date inputs, and its hint says the stay will cover the whole trip. That needs
  // both ends: with `day` chosen but no `endDay`, the hint sends the host to the time step
  // instead.
  return (
    <Field label="Где живём" hint="Отель, апартаменты, у друзей — с датами заезда и выезда.">
      {draftStays.map(stay => (
        <ListedRow
          key={stay.key}
          mark="🛏️"
          title={stay.title}
          titleLines={1}
          detail={dotted(daysFrom(stay.checkIn, stay.checkOut), stay.address)}
          removeLabel="Убрать жильё"
          onRemove={() => remove(stay.key)}
        />
      ))}
      {isOpen ? (
        <DraftCard saveLabel="Добавить" canSave={canAdd} onSave={add} onCancel={() => edit({ isOpen: false })}>
          <TextField
            accessibilityLabel="Жильё"
            placeholder="Отель, апартаменты, у друзей"
            value={title}
            onChangeText={text => edit({ title: text, isPicked: false })}
          />
          <ResultList items={results.slice(0, PLACES_SHOWN)} icon="pin" wordsOf={wordsOf} onPick={pick} />
          <TextField
            accessibilityLabel="Адрес"
            placeholder="Адрес — необязательно"
            value={address}
            onChangeText={text => edit({ address: text })}
          />
          <Hint>
            {day && endDay
              ? `На всю поездку: ${daysFrom(day, endDay)}.`
              : 'Сначала выберите даты поездки на шаге «Время».'}
          </Hint>
        </DraftCard>
      ) : (
        <ActionRow dashed icon="plus" label="Добавить жильё" onPress={() => edit({ isOpen: true })} />
      )}
    </Field>
  )
}
