/*
 * Settles where to look for meetings and how far around. `way` decides what the main button does:
 * `locate` while it is 'device', `saveChosen` once the fields are shown. A position that yields a
 * city is saved at once; anything less fills in what is known, explains itself in `note` and
 * switches to 'fallback'. Both routines save through `savePlace`, and both give false when the
 * step is not finished.
 */
import { useState } from 'react'
import { View } from 'react-native'

import { useOnboarding } from '@/features/onboarding/OnboardingProvider'
import { StepShell } from '@/features/onboarding/StepShell'
import { DEFAULT_RADIUS_KM, locationNote } from '@/lib/account/onboarding'
import { useAuth } from '@/lib/account/session'
import { openAppSettings } from '@/lib/device/app/appSettings'
import { areaAt } from '@/lib/device/location/geocoder'
import { normalizeCity, normalizeCountry, placeFromGeocode } from '@/lib/geo/cities'
import { getCoordsOrNull, locationPermission } from '@/lib/geo/location'
import { setLocationChoice } from '@/lib/geo/locationChoice'
import { type Coordinates, RADIUS_OPTIONS_KM } from '@/lib/records'
import { TextLink } from '@/ui/buttons/TextLink'
import { AreaFields } from '@/ui/fields/AreaFields'
import { Pill } from '@/ui/pills/Pill'
import { Text } from '@/ui/Text'
import { Fonts, TEXT, themedStyles, Type } from '@/ui/theme'

import { useSaveAnswer } from '../answering/useSaveAnswer'

/** How the area is found: from the device, or by hand after that failed, or by hand because the newcomer wants so. */
type Way = 'device' | 'fallback' | 'manual'

/**
 * Meant for text that is not recognized; an empty field gets a message of its own.
 */
const UNKNOWN_PLACE = 'Выберите из списка или напишите по-русски'

/**
 * Gives a falsy result for missing coordinates, a failed geocoder and an unknown area alike, so
 * the caller has one case to handle.
 */
async function placeAt(coords: Coordinates | null) {
  const area = coords && (await areaAt(coords).catch(() => null))
  return area && placeFromGeocode(area)
}

export function LocationStep() {
  const styles = useStyles()
  const { draft, update } = useOnboarding()
  const { user } = useAuth()
  const { error, setError, refuse, save } = useSaveAnswer()
  const [country, setCountry] = useState(normalizeCountry(draft.country ?? user?.country) ?? '')
  // The city is looked up within the country set just above, so the two states have to stay in
  // this order.
  const [city, setCity] = useState(normalizeCity(country, draft.city ?? user?.city) ?? '')
  const [radiusKm, setRadiusKm] = useState(draft.radiusKm ?? DEFAULT_RADIUS_KM)
  // Each visit starts with the device, even if the draft already names a city.
  const [way, setWay] = useState<Way>('device')
  const [note, setNote] = useState<ReturnType<typeof locationNote>>({ text: null, settings: false })
  const byHand = way !== 'device'

  // The radius goes into the draft only after the place has been saved, and is not part of that
  // request. A failed save leaves the draft's radius as it was.
  const savePlace = async (place: { country: string; city: string }): Promise<boolean> => {
    const saved = await save(place)
    if (saved) update({ radiusKm })
    return saved
  }

  // The fields may hold free text, so both names are normalized again before saving. With «Россия»
  // and an unrecognized city the answer is `UNKNOWN_PLACE`; with an empty city it is «Укажите
  // город».
  const saveChosen = async () => {
    const land = normalizeCountry(country)
    const town = land && normalizeCity(land, city)
    if (!land) return refuse(country ? UNKNOWN_PLACE : 'Укажите страну')
    if (!town) return refuse(city ? UNKNOWN_PLACE : 'Укажите город')
    if (!(await savePlace({ country: land, city: town }))) return false
    // `chooseByHand` has stored this already but without waiting; here the write is awaited before
    // the step ends. After 'fallback' the choice stays 'device', as `locate` left it.
    if (way === 'manual') await setLocationChoice('manual')
  }

  const locate = async () => {
    setError(null)
    await setLocationChoice('device')
    const coords = await getCoordsOrNull()
    const place = await placeAt(coords)
    // A country alone is not enough to save. The states are set before saving, so if the save
    // fails the found names are ready in the fields for a switch to manual choice.
    if (place?.city) {
      setCountry(place.country)
      setCity(place.city)
      return savePlace(place)
    }
    if (place) {
      setCountry(place.country)
      // The earlier city may lie in another country, so it must not stay beside the one just
      // found.
      setCity('')
      setNote({ text: 'Страну нашли, город выберите из списка.', settings: false })
    } else {
      // Having coordinates means the permission was there and only the naming failed. Without them
      // the permission is read again, so the note can tell a refusal from a missing position.
      setNote(locationNote(coords !== null, coords ? 'granted' : await locationPermission()))
    }
    setWay('fallback')
    return false
  }

  // The fields appear at once, without waiting for the choice to be stored.
  const chooseByHand = () => {
    setWay('manual')
    void setLocationChoice('manual')
  }

  // While the device way is on, the button is not held back by empty fields. By hand it needs
  // both, though whether the names are known is checked only on the press.
  return (
    <StepShell
      step="location"
      title="Где искать встречи?"
      subtitle={
        byHand
          ? 'Покажем встречи по выбранному району.'
          : 'Без геолокации мы не покажем, что происходит рядом, — только встречи по выбранному району.'
      }
      onNext={byHand ? saveChosen : locate}
      nextLabel={byHand ? 'Дальше' : 'Разрешить геолокацию'}
      nextDisabled={byHand && !(country && city)}
      altAction={byHand ? undefined : { label: 'Указать район вручную', onPress: chooseByHand }}
      error={error}
    >
      <View style={styles.form}>
        <View style={styles.group}>
          <Text style={styles.label}>Радиус поиска</Text>
          <View style={styles.radii}>
            {RADIUS_OPTIONS_KM.map(option => (
              <Pill
                key={option}
                size="sm"
                label={`${option}\u00a0км`}
                selected={option === radiusKm}
                onPress={() => setRadiusKm(option)}
              />
            ))}
          </View>
          <Text style={styles.hint}>5 км по умолчанию, изменить можно в профиле.</Text>
        </View>
        {!!note.text && (
          <Text role="alert" style={styles.note}>
            {note.text}
          </Text>
        )}
        {note.settings && <TextLink underlined label="Открыть настройки" onPress={openAppSettings} />}
        {byHand && (
          <AreaFields
            country={country}
            city={city}
            onChange={area => {
              // An old error no longer fits the edited text. Country and city are taken together,
              // so a city emptied by a change of country is emptied here as well.
              setError(null)
              setCountry(area.country)
              setCity(area.city)
            }}
          />
        )}
      </View>
    </StepShell>
  )
}

const useStyles = themedStyles(theme => ({
  form: { gap: 20 },
  group: { gap: 10 },
  radii: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  label: TEXT.strong(theme),
  hint: TEXT.hint(theme),
  note: { fontFamily: Fonts.semiBold, fontSize: Type.body, lineHeight: 20, color: theme.ink },
}))
