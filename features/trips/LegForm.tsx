/** Adds a leg to a trip's route, or changes one. */
import { View } from 'react-native'

import { BOOKING_HINT } from '@/lib/trips/bookings'
import { legWhen, NO_BOOKING } from '@/lib/trips/plan'
import { Button } from '@/ui/buttons/Button'
import { PickerField } from '@/ui/fields/PickerField'
import { TextField } from '@/ui/fields/TextField'
import { BottomBar } from '@/ui/screen/BottomBar'
import { Header } from '@/ui/screen/Header'
import { Screen } from '@/ui/screen/Screen'
import { ScrollBody } from '@/ui/screen/ScrollBody'
import { WhenLoaded } from '@/ui/states/WhenLoaded'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { BookingField } from './leg/BookingField'
import { type LegDraft, NEW_LEG } from './leg/legDraft'
import { type LegAddress, useLegForm, useStoredLeg } from './leg/useLegForm'
import { LegKindChips } from './LegKindChips'
import { LOCKED_ROUTE_HINT } from './useFlightLookup'

/**
 * These are spread into `Form` as props. A wording without `lead` leaves out the paragraph above
 * the fields.
 */
interface Wording {
  title: string
  lead?: string
}

/**
 * Used while the leg loads as well as in its form, so the title doesn't change when the data
 * arrives.
 */
const STORED: Wording = { title: 'Отрезок маршрута' }
const OWN: Wording = {
  title: 'Как я добираюсь',
  lead: 'Этот отрезок увидят участники поездки как ваш. Править его сможете только вы.',
}
const COMMON: Wording = {
  title: 'Общий отрезок',
  lead: 'Общий отрезок — для всех участников сразу.',
}

/**
 * Picks one of three screens: an empty form for a new leg, a filled one for a leg that was read,
 * or the loading state in between. The hook stands above the returns because React needs the same
 * hooks on every render; without a `legId` its load is switched off.
 */
export function LegForm(address: LegAddress) {
  const stored = useStoredLeg(address)
  // `mine` matters here only for a new leg: it picks the wording, and the hook passes it on when
  // the leg is added.
  if (!address.legId) return <Form address={address} initial={NEW_LEG} {...(address.mine ? OWN : COMMON)} />
  // `Form` may mount only once the data is there, because `useLegForm` puts `initial` into state
  // on the first render and would not take in a later value.
  if (stored.state === 'ready') return <Form address={address} initial={stored.data} {...STORED} />
  // No form until the leg is read: saving it empty would lose the stored number and ticket.
  return (
    <Screen header={<Header title={STORED.title} />}>
      <WhenLoaded of={stored}>{() => null}</WhenLoaded>
    </Screen>
  )
}

/**
 * Draws what `useLegForm` holds and keeps no state of its own. Each field hands `change` just the
 * part it edits, and the rest of the draft stays. Saving is disabled during an upload, since the
 * leg would go out without its file.
 */
function Form({ address, initial, title, lead }: Wording & { address: LegAddress; initial: LegDraft }) {
  const styles = useStyles()
  const form = useLegForm(address, initial)
  // While `lookup.locked` is true, both ends of the route are read-only, but the number stays
  // editable: changing it is the way to unlock them. The kind and the departure can be changed all
  // the time, so a time from the directory can still be corrected.
  const { draft, change, errors, lookup, saving } = form

  return (
    <Screen
      header={<Header title={title} />}
      footer={
        <BottomBar>
          <Button label={saving ? 'Сохраняем…' : 'Сохранить'} disabled={saving || form.attaching} onPress={form.save} />
        </BottomBar>
      }
    >
      <ScrollBody busy={form.isSent} style={styles.body}>
        {!!lead && <Text style={styles.lead}>{lead}</Text>}
        <View style={styles.group}>
          <Text style={styles.label}>Чем едете</Text>
          <LegKindChips value={draft.kind} onChange={kind => change({ kind })} />
        </View>
        <TextField
          label="Откуда"
          placeholder="Москва, SVO"
          value={draft.from}
          onChangeText={from => change({ from })}
          editable={!lookup.locked}
          error={errors.from}
        />
        <View style={styles.group}>
          <TextField
            label="Куда"
            placeholder="Тбилиси, TBS"
            value={draft.to}
            onChangeText={to => change({ to })}
            editable={!lookup.locked}
            error={errors.to}
          />
          {lookup.locked && <Text style={styles.hint}>{LOCKED_ROUTE_HINT}</Text>}
        </View>
        <PickerField
          label="Когда отправление"
          icon="calendar"
          value={draft.departure && legWhen(draft.departure)}
          placeholder="Выбрать дату и время"
          error={errors.departure}
          onPress={form.pickDeparture}
        />
        <View style={styles.group}>
          <TextField
            label="Номер рейса или брони"
            placeholder="SU 1860"
            value={draft.reference}
            onChangeText={reference => change({ reference })}
          />
          <Text aria-live="polite" style={styles.hint}>
            {lookup.hint ?? 'Необязательно — но с ним проще свериться с билетом.'}
          </Text>
        </View>
        <View style={styles.group}>
          <BookingField
            booking={draft.booking}
            attaching={form.attaching}
            onAttach={form.attach}
            onDrop={() => change({ booking: NO_BOOKING })}
          />
          <Text style={styles.hint}>{BOOKING_HINT}</Text>
        </View>
      </ScrollBody>
    </Screen>
  )
}

const useStyles = themedStyles(theme => ({
  body: { gap: 16 },
  lead: TEXT.note(theme),
  group: { gap: 8 },
  label: TEXT.strong(theme),
  hint: TEXT.hint(theme),
}))
