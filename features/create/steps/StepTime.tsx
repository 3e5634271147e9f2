/*
 * Picks the day and the start time, then a return date for a trip or a duration for any other
 * type. Date picks and day pills pass through chosenWhen, as does the time picker, while time
 * pills use quickTime, which also reads the current form. The return date is patched directly. The
 * form holds days as keys, which become dates for the pickers.
 */
import { DAY_PRESETS, momentOf, pickOf, startOfToday, TIME_PRESETS } from '@/lib/activities/create/times'
import { useNow } from '@/lib/async/useNow'
import { pickDate, pickTime } from '@/lib/device/dialogs/dateTimePicker'
import { dotted } from '@/lib/text/dotted'
import { addDays, counted, dateFromKey, dayAndMonth, dayKey } from '@/lib/text/format'
import { ErrorLine } from '@/ui/fields/ErrorLine'
import { PickerField } from '@/ui/fields/PickerField'
import { Pill } from '@/ui/pills/Pill'
import { PillRow } from '@/ui/pills/PillRow'

import { Field, Hint } from '../fields/Field'
import type { Fields } from '../form/activityForm'
import { chosenWhen, dayLabel, EVENING, paddedClock, quickTime, tripDays } from '../form/when'
import { DurationField, type DurationFieldProps } from './DurationField'

/**
 * Completes an end day into a full moment for the picker. Only the day of the answer is stored, so
 * this hour never reaches the form.
 */
const NOON = { h: 12, m: 0 }

export function StepTime(props: DurationFieldProps & { showErrors: boolean }) {
  const { type, day, time, showErrors, change } = props
  const now = useNow()

  const openDatePicker = async () => {
    // Opens on the chosen day, or on today when there is none; the second argument is the earliest
    // day.
    const date = await pickDate(day ? dateFromKey(day) : startOfToday(), startOfToday())
    // A picker that returns nothing leaves the former day untouched.
    if (date) change(chosenWhen({ day: dayKey(date) }))
  }
  const openTimePicker = async () => {
    // Today's date only carries the clock time, since the picker needs a whole moment; afterwards
    // just `.time` is read back. With no time chosen yet it opens at EVENING.
    const moment = await pickTime(momentOf({ day: dayKey(now), time: time ?? EVENING }))
    if (moment) change(chosenWhen({ time: pickOf(moment).time }))
  }

  return (
    <>
      <Field label="Дата">
        <PickerField
          icon="calendar"
          placeholder="Выбрать дату"
          value={day && dayLabel(day, now)}
          error={showErrors && !day ? 'Выберите дату' : undefined}
          onPress={openDatePicker}
        />
        <PillRow>
          {DAY_PRESETS.map(({ label, offset }) => {
            // The offset is computed from the current date, so a preset may lie at a different
            // distance on another day. An offset of 2 on 10 May gives the key of 12 May. Selection
            // compares keys, so a date chosen in the picker lights a matching pill too.
            const preset = dayKey(addDays(now, offset(new Date(now))))
            return (
              <Pill
                key={label}
                label={label}
                selected={preset === day}
                onPress={() => change(chosenWhen({ day: preset }))}
              />
            )
          })}
        </PillRow>
      </Field>
      <Field label="Время">
        <PickerField
          icon="clock"
          placeholder="Выбрать время"
          value={time && paddedClock(time)}
          error={showErrors && !time ? 'Выберите время' : undefined}
          onPress={openTimePicker}
        />
      </Field>
      <Field label="Быстрый выбор времени">
        <PillRow>
          {TIME_PRESETS.map(({ label, hour: h, minute: m }) => (
            <Pill
              key={label}
              label={dotted(label, paddedClock({ h, m }))}
              selected={time?.h === h && time.m === m}
              onPress={() => change(form => quickTime(form, { h, m }))}
            />
          ))}
        </PillRow>
      </Field>
      {type === 'trip' ? <EndDayField {...props} /> : <DurationField {...props} />}
    </>
  )
}

function EndDayField({ day, endDay, showErrors, change }: Fields<'day' | 'endDay'> & { showErrors: boolean }) {
  const days = tripDays({ day, endDay })
  // The same sentence about the missing return date is a quiet hint at first and turns into an
  // error line once `showErrors` is set.
  const Missing = showErrors ? ErrorLine : Hint

  const openEndDatePicker = async () => {
    // The trip's first day is the lower bound for its return, or today while no first day is
    // chosen. With day 10 May and no end day, the picker both opens on 10 May and gets it as the
    // earliest date; an end day already chosen moves only the opening date.
    const earliest = day ? dateFromKey(day) : startOfToday()
    const date = await pickDate(endDay ? momentOf({ day: endDay, time: NOON }) : earliest, earliest)
    if (date) change({ endDay: dayKey(date) })
  }

  return (
    <Field label="По какое число">
      <PickerField
        icon="calendar"
        placeholder="Выбрать дату возвращения"
        value={endDay && dayAndMonth(dateFromKey(endDay))}
        onPress={openEndDatePicker}
      />
      {days ? (
        <Hint>{`Поездка на ${counted(days, 'день', 'дня', 'дней')}`}</Hint>
      ) : (
        <Missing>Без даты возвращения поездку не опубликовать</Missing>
      )}
    </Field>
  )
}
