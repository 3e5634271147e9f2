/*
 * Collects who may join, the secret that joined people get to read, whether requests are approved
 * by hand and whether participants may appear on the map. It starts with a summary of the earlier
 * steps, made from the same props. Values come from the form and the controls write back through
 * `change`, so no state lives here. Turning tracking on reveals the travel mode and duration
 * fields; turning it off patches that one flag and leaves their values alone.
 */
import { View } from 'react-native'

import { nounsOf } from '@/lib/activities/rules'
import { TRACKING_HOURS } from '@/lib/records'
import { RadioRows } from '@/ui/choices/RadioRows'
import { SwitchRow } from '@/ui/choices/SwitchRow'
import { TextField } from '@/ui/fields/TextField'
import { Pill } from '@/ui/pills/Pill'
import { PillRow } from '@/ui/pills/PillRow'

import { Field, Hint, OPTIONAL } from '../fields/Field'
import { accessOptions, TRAVEL_MODE_OPTIONS } from '../form/access'
import type { Fields } from '../form/activityForm'
import { type Summary, SummaryCard } from './SummaryCard'

/**
 * Applied by the field, by dictation and again by the slice in onChangeText. The slice holds
 * however the text arrives: 510 characters become the first 500 before they reach the form.
 */
const SECRET_MAX = 500

type VisibilityProps = Fields<'type' | 'communityId' | 'visibility'>
type TrackingProps = Fields<'travelMode' | 'trackingHours'>
/**
 * Joins the needs of the summary card and both helper components, so the whole props object can be
 * spread into each of them.
 */
type Props = Fields<'secret' | 'requiresApproval' | 'trackingEnabled'> & Summary & VisibilityProps & TrackingProps

export function StepAccess(props: Props) {
  const { type, visibility, secret, requiresApproval, trackingEnabled, change } = props
  const secretLabel = `Секрет ${nounsOf(type).genitive}`
  // Approval by hand and invite-only access lead to the same promise, because in both the host
  // decides who gets in. With `requiresApproval` false and a visibility other than 'inviteOnly',
  // the hint warns that anyone who taps «Пойду» will read the secret.
  const secretReaders =
    requiresApproval || visibility === 'inviteOnly'
      ? 'Появится у тех, кого вы пригласили или чью заявку одобрили.'
      : 'Появится у приглашённых и у каждого, кто нажмёт «Пойду».'
  return (
    <>
      <SummaryCard {...props} />
      <VisibilityField {...props} />
      <Field
        label={secretLabel}
        note={OPTIONAL}
        hint={`Код подъезда, пароль на входе, «спросите Аню у бара». ${secretReaders} В ленте его не видно.`}
      >
        <TextField
          accessibilityLabel={secretLabel}
          placeholder="Например: код 4815, второй этаж"
          multiline
          maxLength={SECRET_MAX}
          dictatePrompt={secretLabel}
          dictateLimit={SECRET_MAX}
          value={secret}
          onChangeText={text => change({ secret: text.slice(0, SECRET_MAX) })}
          style={{ minHeight: 60 }}
        />
      </Field>
      <View style={{ gap: 8 }}>
        <SwitchRow
          title="Одобрять заявки вручную"
          hint="Иначе люди присоединяются сразу"
          value={requiresApproval}
          onChange={value => change({ requiresApproval: value })}
        />
        <SwitchRow
          title="Показывать участников на карте"
          hint="Каждый решает сам — вы только открываете эту возможность"
          value={trackingEnabled}
          onChange={value => change({ trackingEnabled: value })}
        />
      </View>
      {trackingEnabled && <TrackingFields {...props} />}
    </>
  )
}

/**
 * The options depend on whether this is a trip and whether a community is set. Only the presence
 * of the community matters, so `!!communityId` turns a null id into false.
 */
function VisibilityField({ type, communityId, visibility, change }: VisibilityProps) {
  const label = 'Кто может присоединиться'
  return (
    <Field label={label}>
      <RadioRows
        label={label}
        options={accessOptions(type === 'trip', !!communityId)}
        chosen={visibility}
        onChoose={value => change({ visibility: value })}
      />
    </Field>
  )
}

/**
 * Mounted only while tracking is enabled. Pills are matched by strict equality, so a value outside
 * the offered lists leaves none selected. The hint repeats the chosen number: with trackingHours 3
 * it says «через 3 ч».
 */
function TrackingFields({ travelMode, trackingHours, change }: TrackingProps) {
  return (
    <>
      <Field label="Как добираетесь">
        <PillRow>
          {TRAVEL_MODE_OPTIONS.map(({ value, label }) => (
            <Pill
              key={value}
              label={label}
              selected={value === travelMode}
              onPress={() => change({ travelMode: value })}
            />
          ))}
        </PillRow>
      </Field>
      <Field label="Сколько времени видно">
        <PillRow>
          {TRACKING_HOURS.map(hours => (
            <Pill
              key={hours}
              label={`${hours} ч`}
              selected={hours === trackingHours}
              onPress={() => change({ trackingHours: hours })}
            />
          ))}
        </PillRow>
        <Hint>
          {`Отсчёт идёт от начала встречи: через ${trackingHours} ч геопозиция перестанет обновляться, даже если кто-то забудет её выключить.`}
        </Hint>
      </Field>
    </>
  )
}
