import { router } from 'expo-router'
import { type Dispatch, type SetStateAction, useEffect, useRef, useState } from 'react'

import { useAuth } from '@/lib/account/session'
import { nounsOf } from '@/lib/activities/rules'
import { useOnceFocused } from '@/lib/async/focus'
import { isRefusal } from '@/lib/client/api'
import { problemMessage } from '@/lib/client/problems'
import type { ActivityWrite, Coordinates } from '@/lib/records'
import { wellFormed } from '@/lib/text/wellFormed'
import { goBack } from '@/ui/screen/goBack'
import { useStillOpen } from '@/ui/screen/useStillOpen'
import { notify } from '@/ui/toast/toast'

import type { ActivityForm } from '../form/activityForm'
import { publishError, type StepProblem } from '../form/checks'
import { changed, isPhrase, refused, type Wizard } from '../form/wizard'
import { activityBody } from './activityBody'
import { knownPlace, locatePlace } from './locatePlace'
import { patchChanges } from './patchChanges'
import { postOnce } from './postOnce'
import { createActivity, type OpenForm, saveEdit } from './saveActivity'

const NOT_LOCATED: StepProblem = {
  step: 'Место',
  message: 'Не удалось определить место — выберите его из подсказок поиска.',
  inline: false,
}

const failureText = ({ type, stored }: ActivityForm, error: unknown): string =>
  problemMessage(error).trim() ||
  `Не удалось ${stored ? 'сохранить' : 'создать'} ${nounsOf(type).accusative}. Проверьте поля и сеть.`

/** Saves the form, and gives the way on from it. */
async function save(form: ActivityForm, body: ActivityWrite, open: OpenForm): Promise<() => void> {
  if (form.stored) {
    await saveEdit(form.stored.id, form, body, open)
    return goBack
  }
  const id = await createActivity(form, body, open)
  if (!id) return () => router.dismissTo('/feed')
  const { type, visibility, title, startsAt, capacity } = body
  const params = {
    id,
    type,
    visibility,
    title: wellFormed(title),
    place: wellFormed(form.place.trim()),
    startsAt,
    capacity,
  }
  return () => router.replace({ pathname: '/created/[id]', params })
}

/** The closed form can't look for it any more, and another one would publish a second. */
const notifyUnsure = ({ type }: ActivityForm): void =>
  notify(
    type === 'trip' ? 'Поездка могла опубликоваться' : 'Встреча могла опубликоваться',
    'Ответа не было. Прежде чем создавать её снова, загляните в «Мои встречи».',
  )

/** Gives the question whether the screen is gone, and not only under another one. */
function useClosed(): () => boolean {
  const closed = useRef(false)
  useEffect(() => {
    closed.current = false
    return () => {
      closed.current = true
    }
  }, [])
  return () => closed.current
}

/** Checks the form, sends it and leaves the screen. A form that is not taken stays as it is. */
export function usePublish(wizard: Wizard, setWizard: Dispatch<SetStateAction<Wizard>>, center: Coordinates | null) {
  const { user } = useAuth()
  const isStillOpen = useStillOpen()
  const isClosed = useClosed()
  const leave = useOnceFocused()
  /** Stays so when the form is taken: the screen is about to close. */
  const [busy, setBusy] = useState(false)
  const { form } = wizard
  const phrase = isPhrase(wizard)
  /** Made when the form opens: it compares with what was loaded, and remembers what was sent. */
  const [write] = useState(() =>
    form.stored ? patchChanges(form.stored.id, activityBody(form, false, knownPlace(form))) : postOnce(),
  )

  /** Tells whether the form was taken. */
  const send = async (): Promise<boolean> => {
    const locating = locatePlace(form, phrase, { country: user?.country, city: user?.city, center })
    await Promise.allSettled([locating])
    // «Отменить» can still be kept to.
    if (isClosed()) return false
    const place = await locating
    if (!place) {
      setWizard(current => refused(current, NOT_LOCATED, true))
      return false
    }
    const { placeId, lat, lng, placeTbd } = place
    if (!placeTbd && lat !== undefined && lng !== undefined) {
      // Another attempt need not search again.
      const located = { placeId, placeCoords: { lat, lng } }
      setWizard(current => changed(current, located))
    }
    const wayOn = await save(form, activityBody(form, phrase, place), { write, isClosed })
    leave(wayOn)
    return true
  }

  const fail = (error: unknown): boolean => {
    const message = failureText(form, error)
    setWizard(current => ({ ...current, error: { message, sticky: true } }))
    // Whoever has left meanwhile would take it for done.
    if (isClosed() && !form.stored && !isRefusal(error)) notifyUnsure(form)
    else if (!isStillOpen()) notify(form.stored ? 'Не удалось сохранить' : 'Не удалось опубликовать', message)
    return false
  }

  const publish = async () => {
    const problem = publishError(form, phrase)
    setWizard(current => (problem ? refused(current, problem) : { ...current, error: null }))
    if (problem) return
    setBusy(true)
    setBusy(await send().catch(fail))
  }

  return { busy, publish }
}
