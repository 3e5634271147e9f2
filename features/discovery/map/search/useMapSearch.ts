/** The map's one search field: meetings and people follow the typing, places wait for the search key. */
import { useRef, useState } from 'react'
import { Keyboard } from 'react-native'

import { useBusy } from '@/lib/async/useBusy'
import { useBackKey } from '@/lib/device/window/useBackKey'
import { parseCoords } from '@/lib/geo/geometry'
import { geocodeAddress } from '@/lib/places/api'
import type { Coordinates, Place } from '@/lib/records'
import { useStillOpen } from '@/ui/screen/useStillOpen'
import { notify } from '@/ui/toast/toast'

import { usePeopleSearch } from '../../usePeopleSearch'
import { createAtPoint, openPlace } from '../links'
import { backClosesSearch, type PlaceRow, placeRows, searchModes } from './searchRules'
import { usePlaceSearch } from './usePlaceSearch'
import { useRecentSearches } from './useRecentSearches'

interface Surroundings {
  me: Coordinates | null
  /** Where to search. */
  center: Coordinates | null
  showSheet: () => void
  /** Brings the nearest of the places into view. */
  frame: (places: Place[]) => void
}

export function useMapSearch({ me, center, showSheet, frame }: Surroundings) {
  const [q, setQ] = useState('')
  const [focused, setFocused] = useState(false)
  // The text that places were last asked for. It may differ from `q` while the user edits; `close`
  // empties both.
  const [searchFor, setSearchFor] = useState('')
  const [openOnly, setOpenOnly] = useState(false)
  const [expanded, setExpanded] = useState<string | null>(null)
  const [geocoding, whileGeocoding] = useBusy()
  // Armed by `submit` and spent by the first answer shown, so a later one for the same text, say
  // after the user has moved, leaves the camera alone.
  const awaitsFraming = useRef(false)
  const isStillOpen = useStillOpen()

  const onFound = (places: Place[]) => {
    if (awaitsFraming.current) frame(places)
    awaitsFraming.current = false
  }
  const found = usePlaceSearch(searchFor, { me, center, onFound })
  const { recent, remember, forgetRecent } = useRecentSearches()
  const { people, onStateChange: onPersonState } = usePeopleSearch(q)
  // True from the moment of asking, and false again once the answer turns out empty.
  const hasPlaces = found.loadingPlaces || found.places.length > 0
  const modes = searchModes({ q, searchFor, focused, recent, hasPlaces })

  // Places already found stay while the text is edited. Spaces at its ends don't count as a
  // change.
  const type = (text: string) => {
    setQ(text)
    // Places that come late, or at a later try, would take the room of what is shown by then.
    if ((found.loadingPlaces || found.placesFailed) && text.trim() !== searchFor) setSearchFor('')
  }

  const endTyping = () => {
    setFocused(false)
    Keyboard.dismiss()
  }

  // Sets both texts at once, so the search starts without another press of the key.
  const searchAgain = (text: string) => {
    setQ(text)
    setSearchFor(text)
    endTyping()
  }

  const submit = () => {
    const text = q.trim()
    remember(text)
    setSearchFor(text)
    endTyping()
    // Text that reads as coordinates leads straight to a new meeting there; sheet and camera stay
    // as they are.
    const point = parseCoords(text)
    if (point) return createAtPoint(point)
    showSheet()
    // The same text again, unless it has failed, sends no request: the places at hand are framed
    // once more.
    if (text === searchFor && !found.placesFailed) return frame(found.places)
    awaitsFraming.current = true
    // Needed for a failed text that is submitted unchanged, since `searchFor` alone would then
    // start nothing. With a new text both changes land in one render, so only one request goes
    // out.
    found.retryPlaces()
  }

  const close = () => {
    searchAgain('')
    showSheet()
  }
  useBackKey(backClosesSearch({ focused, q, placeMode: modes.placeMode }) ? close : undefined)

  const endTypingOnDrag = () => {
    if (!focused) return
    endTyping()
    showSheet()
  }

  const chooseRow = ({ place, branches }: PlaceRow) => {
    // Only one name is held, so opening the branches of another place folds the former ones.
    if (branches) return setExpanded(place.name)
    Keyboard.dismiss()
    remember(q)
    openPlace(place)
  }

  const findAddress = async () => {
    const point = await whileGeocoding(() => geocodeAddress(searchFor, center))
    // The answer may come after the user has left: the notice is shown even then, but a meeting is
    // begun only from an open screen.
    if (!point) notify('Адрес не разобрался', 'Попробуйте написать его иначе — например, «улица, дом».')
    else if (isStillOpen()) createAtPoint(point)
  }

  return {
    ...modes,
    ...found,
    q,
    searchFor,
    openOnly,
    geocoding,
    people,
    rows: found.loadingPlaces ? [] : placeRows(found.places, openOnly, expanded),
    setQ: type,
    setFocused,
    setOpenOnly,
    submit,
    close,
    searchAgain,
    forgetRecent,
    endTypingOnDrag,
    chooseRow,
    findAddress,
    onPersonState,
  }
}

export type MapSearch = ReturnType<typeof useMapSearch>
