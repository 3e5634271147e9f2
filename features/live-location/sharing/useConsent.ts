/*
 * Runs the consent button: it starts sharing, then shows a problem, offers the battery exemption
 * or leaves the screen. A failed start keeps the screen open with a text that the next press
 * clears. After a start that worked, the screen closes at once if the battery offer was made
 * before; otherwise the sheet opens first, and closing it leaves. The caller has to render
 * `sheet`, or that second way out never appears.
 */
import { useState } from 'react'

import { useOnceFocused } from '@/lib/async/focus'
import { useBusy } from '@/lib/async/useBusy'
import { goBack } from '@/ui/screen/goBack'
import { useStillOpen } from '@/ui/screen/useStillOpen'

import type { TrackingStartResult } from '../tracking'
import { shouldAskBatteryExemption } from './batteryOffer'
import { beginSharing, type SharingWish } from './switching'
import { useSharingSheet } from './useSharingSheet'

interface Problem {
  text: string
  /** The button that leads to where it can be mended. */
  settings?: typeof APP_SETTINGS | typeof LOCATION_SETTINGS
}

const APP_SETTINGS = { label: 'Открыть настройки приложения', remedy: 'app-settings' } as const
const LOCATION_SETTINGS = { label: 'Открыть настройки геолокации', remedy: 'location-settings' } as const

const NO_ACCESS = { text: 'Без доступа к геопозиции показать вас на карте нельзя.' }

/**
 * The key type makes the compiler ask for a text when a new result is added. 'error' is no result
 * of a start: it stands for a rejected beginSharing, as when the service didn't agree.
 */
const PROBLEMS: Record<Exclude<TrackingStartResult, 'started'> | 'error', Problem> = {
  'services-off': {
    text: 'Геолокация выключена на телефоне — приложение тут ни при чём. Включите её, и участники увидят вас в пути.',
    settings: LOCATION_SETTINGS,
  },
  'need-background': {
    text: 'Приложению разрешено видеть геопозицию только когда оно открыто. Чтобы участники видели вас в пути, в настройках нужно выбрать «Разрешить всё время».',
    settings: APP_SETTINGS,
  },
  'need-precise': {
    text: 'Приложению разрешено видеть только приблизительную геопозицию, по ней участники вас не найдут. Включите точную в настройках.',
    settings: APP_SETTINGS,
  },
  'foreground-blocked': {
    text: 'Доступ к геопозиции запрещён. Включите его в настройках приложения.',
    settings: APP_SETTINGS,
  },
  'no-source': {
    text: 'Этот телефон не может показывать вас: положение приходит из сервисов Google Play, а здесь их нет.',
  },
  'need-foreground': NO_ACCESS,
  failed: NO_ACCESS,
  error: { text: 'Не удалось включить. Попробуйте ещё раз.' },
}

/** Starts sharing and leaves the screen, or says what is in the way. */
export function useConsent(wish: SharingWish) {
  const [isBusy, whileBusy] = useBusy()
  const [problem, setProblem] = useState<Problem>()
  const isStillOpen = useStillOpen()
  const leave = useOnceFocused()
  // Both ways out go through the same `leave`, here and in `allow`.
  const battery = useSharingSheet(() => leave(goBack))

  const allow = () =>
    whileBusy(async () => {
      setProblem(undefined)
      // Whoever leaves before it is on has not agreed: the page behind says that they are not shown.
      const result = await beginSharing({ ...wish, isWanted: isStillOpen }).catch(() => 'error' as const)
      // The order matters: the battery question is asked after a start that worked, so a refusal
      // there can't undo the sharing.
      if (result !== 'started') setProblem(PROBLEMS[result])
      else if (await shouldAskBatteryExemption()) battery.open('battery')
      else leave(goBack)
    })

  return { allow, isBusy, problem, sheet: battery.sheet }
}
