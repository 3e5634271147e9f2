/*
 * Mounts every sheet of the phrase and decides where each one leads. The parent holds the name of
 * the open sheet; each sheet compares it with its own, and onOpen moves to another or, with null,
 * closes. Edits go into the form through `change`, apart from a searched place, which goes through
 * the place lookup, and a repeat, which opens the create screen anew.
 */
import { router } from 'expo-router'

import type { Activity } from '@/lib/records'

import type { WizardView } from '../form/useWizard'
import { chosenWhen } from '../form/when'
import { ClockSheet } from './ClockSheet'
import { DaySheet } from './DaySheet'
import { PlaceSheet } from './PlaceSheet'
import { RepeatSheet } from './RepeatSheet'
import { SeatsSheet } from './SeatsSheet'
import { TitleSheet } from './TitleSheet'
import { WhenSheet } from './WhenSheet'

/**
 * «when», «day» and «clock» form a loop: the custom time pill leads to the day, the day to the
 * clock, and the clock back to the start.
 */
export type PhraseSheet = 'title' | 'when' | 'day' | 'clock' | 'place' | 'seats' | 'repeat'

interface Props extends Pick<WizardView, 'opening' | 'form' | 'change' | 'places'> {
  /** As the phrase shows it. */
  title: string
  recent: Activity[]
  open: PhraseSheet | null
  onOpen: (sheet: PhraseSheet | null) => void
}

/** The sheets behind the words of the phrase, and the ways from one to the next. */
export function PhraseSheets({ opening, form, change, places, title, recent, open, onOpen }: Props) {
  const { day, time, durationMin, place, capacity } = form
  const close = () => onOpen(null)
  return (
    <>
      <TitleSheet visible={open === 'title'} onClose={close} title={title} change={change} />
      <WhenSheet
        visible={open === 'when'}
        onClose={close}
        day={day}
        time={time}
        durationMin={durationMin}
        change={change}
        onCustom={() => onOpen('day')}
      />
      <DaySheet
        visible={open === 'day'}
        onClose={close}
        day={day}
        onPick={picked => {
          // Stored before the clock opens, so the day stays in the form even if the clock is then
          // cancelled.
          change(chosenWhen({ day: picked }))
          onOpen('clock')
        }}
      />
      <ClockSheet
        visible={open === 'clock'}
        onClose={close}
        time={time}
        onPick={picked => {
          change(chosenWhen({ time: picked }))
          // Back to the first sheet and not out of it: the new time can be seen there and the
          // length still be set.
          onOpen('when')
        }}
      />
      <PlaceSheet
        visible={open === 'place'}
        onClose={close}
        place={place}
        change={change}
        results={places.results}
        searching={places.searching}
        onPickPlace={picked => {
          // Not a plain `change`: the lookup also notes whether this place's opening hours may
          // move the start.
          places.pickInPhrase(picked)
          close()
        }}
        onMap={() => {
          // This screen stays mounted beneath the map, so a sheet left open would still be open on
          // the way back.
          close()
          router.push('/pick-point')
        }}
      />
      <SeatsSheet visible={open === 'seats'} onClose={close} capacity={capacity} change={change} />
      <RepeatSheet
        visible={open === 'repeat'}
        onClose={close}
        activities={recent}
        onPick={({ id }) => {
          close()
          // The new route starts from its own params, so the community and the invited people must
          // be handed on or they would be lost.
          const { communityId, inviteIds } = opening
          router.replace({ pathname: '/create', params: { repeatOf: id, communityId, inviteIds } })
        }}
      />
    </>
  )
}
