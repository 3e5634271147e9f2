/** The page's one action: hand the place to the creation form, join the next meeting here, or start one. */
import { router } from 'expo-router'

import { createHereHref } from '@/lib/activities/create/here'
import { suggestStartsAt } from '@/lib/places/hours'
import { pickHereAction } from '@/lib/places/lines'
import { usePending } from '@/shell/PendingPicks'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { TextLink } from '@/ui/buttons/TextLink'
import { goBack } from '@/ui/screen/goBack'

import type { Joining } from '../meetings/useJoining'
import type { PlaceState } from './usePlace'

const NOT_READY = 'Сначала загрузим место'

/**
 * Needs only `known`, so a place can be picked from its name and point even before its details are
 * there.
 */
export function PickAction({ placeId, place: { known, details } }: { placeId: string; place: PlaceState }) {
  const { setPlace } = usePending()
  const pick = () => {
    if (!known) return
    // The address may carry the id of a meeting or a list entry, so the id from the details goes
    // first and `placeId` serves only without them. The place is set before going back, so that it
    // is there for the screen beneath.
    setPlace({ ...known, id: details?.id ?? placeId })
    goBack()
  }
  return <PrimaryAction size="lg" label={known ? 'Выбрать это место' : NOT_READY} disabled={!known} onPress={pick} />
}

/**
 * Either starting a meeting is the main button, or joining one is and starting shrinks to a link
 * below. Both ways to start share `create`.
 */
export function MeetAction({ place, joining, now }: { place: PlaceState; joining: Joining; now: number }) {
  const { known, details, resolvedId, meetings } = place
  // Meetings that are still loading or have failed count as an empty list.
  const action = pickHereAction(meetings.data ?? [], now)
  const create = () => {
    if (!known) return
    // `resolvedId` may be undefined here: a place with a name and a point can host a meeting
    // without having been found.
    router.push(createHereHref(known.name, known.lat, known.lng, resolvedId, suggestStartsAt(details ?? {}, now)))
  }

  if (action.kind === 'create') {
    return (
      <PrimaryAction size="lg" label={known ? 'Собрать встречу здесь' : NOT_READY} disabled={!known} onPress={create} />
    )
  }
  return (
    <>
      <PrimaryAction
        size="lg"
        label={action.label}
        labelLines={1}
        loading={joining.busy}
        onPress={() => joining.join(action.activity)}
      />
      <TextLink label="или собрать свою здесь" disabled={!known} onPress={create} style={{ alignSelf: 'center' }} />
    </>
  )
}
