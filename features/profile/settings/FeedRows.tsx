/** The settings that decide which meetings the user is shown. */
import { useState } from 'react'

import { useSaveProfile } from '@/lib/account/profile'
import { FALLBACK_RADIUS_KM, loadPrefs, savePrefs, syncPrefsFromUser } from '@/lib/activities/feed/prefs'
import { useBusy } from '@/lib/async/useBusy'
import { useLoad } from '@/lib/async/useLoad'
import { openAppSettings } from '@/lib/device/app/appSettings'
import { enableDeviceLocation, setLocationChoice, useLocationChoice } from '@/lib/geo/locationChoice'
import { RADIUS_OPTIONS_KM, type SearchRadiusKm, type SuggestFrequency, type User } from '@/lib/records'
import { RowCard } from '@/ui/cards/RowCard'
import { ActionSheet, type ActionSheetOption } from '@/ui/sheets/ActionSheet'
import { notify } from '@/ui/toast/toast'

import { notifyNotSaved } from './notSaved'

/**
 * Gives both the value on the row and the choices in the sheet, in this order.
 */
const FREQUENCIES: { value: SuggestFrequency; label: string }[] = [
  { value: 'off', label: 'Не присылать' },
  { value: 'weekly', label: 'Раз в неделю' },
  { value: 'monthly', label: 'Раз в месяц' },
]

/**
 * A record without a frequency reads as 'off'. The choice isn't kept here: the row changes once
 * user does, and a failed save leaves it as it was.
 */
export function FrequencyRow({ user }: { user: User }) {
  const saveProfile = useSaveProfile()
  const frequency = user.suggestFrequency ?? 'off'
  return (
    <ChoiceRow
      title="Подсказки встреч с друзьями"
      value={FREQUENCIES.find(({ value }) => value === frequency)?.label}
      options={FREQUENCIES.map(({ value, label }) => ({
        label,
        chosen: value === frequency,
        onPress: () => saveProfile({ suggestFrequency: value }).catch(notifyNotSaved),
      }))}
    />
  )
}

export function RadiusRow({ user }: { user: User }) {
  const saveProfile = useSaveProfile()
  const prefs = useLoad(() => syncPrefsFromUser(user), [], { follows: user })

  // The device's radius goes before the one in the record: with 10 in the prefs and 25 in the
  // record, the row shows 10. The record's fills in until the prefs are loaded, and the fallback
  // serves when neither is there.
  const radiusKm = prefs.data?.radiusKm ?? user.radiusKm ?? FALLBACK_RADIUS_KM

  const choose = async (km: SearchRadiusKm) => {
    // Prefs are saved as a whole, so the other ones have to be carried along. A choice made before
    // they are loaded reads them first instead of saving a radius alone.
    const chosen = { ...(prefs.data ?? (await loadPrefs())), radiusKm: km }
    // The row shows the new radius at once, ahead of both saves.
    prefs.set(chosen)
    await savePrefs(chosen)
    // The feed goes by the device's radius, whether or not the service has heard of it.
    await saveProfile({ radiusKm: km }).catch(() => {})
  }

  return (
    <ChoiceRow
      title="Радиус поиска"
      value={`${radiusKm} км`}
      options={RADIUS_OPTIONS_KM.map(km => ({
        label: `${km} км`,
        chosen: km === radiusKm,
        onPress: () => choose(km),
      }))}
    />
  )
}

/**
 * A 'denied' answer ends with a notice. A 'blocked' one also opens the phone's settings, where the
 * permission has to be changed. Any other answer ends without a word.
 */
async function switchToDevice(): Promise<void> {
  const answer = await enableDeviceLocation()
  if (answer === 'denied') notify('Геолокация не включена', 'Без разрешения ищем по району из профиля.')
  if (answer !== 'blocked') return
  notify('Геолокация запрещена', 'Разрешите её приложению в настройках телефона — пока ищем по району.')
  await openAppSettings()
}

export function LocationRow() {
  const isManual = useLocationChoice() === 'manual'
  const [asking, whileAsking] = useBusy()
  const value = isManual ? 'по району' : 'по телефону'

  // Only the way to the device's location can wait on an answer, so only that one makes the row
  // busy; going back to the area is a plain setting.
  const toggle = () => (isManual ? whileAsking(switchToDevice) : setLocationChoice('manual'))

  return (
    <RowCard
      title="Геолокация"
      value={value}
      spoken={`Геолокация: ${value}`}
      icon="locate"
      busy={asking}
      onPress={toggle}
    />
  )
}

/**
 * Knows only whether its sheet is open; what a choice does comes with the options.
 */
function ChoiceRow({ title, value, options }: { title: string; value?: string; options: ActionSheetOption[] }) {
  const [isOpen, setOpen] = useState(false)
  return (
    <>
      <RowCard title={title} value={value} onPress={() => setOpen(true)} />
      <ActionSheet visible={isOpen} onClose={() => setOpen(false)} title={title} options={options} />
    </>
  )
}
