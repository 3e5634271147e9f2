import { router } from 'expo-router'
import { type Dispatch, type SetStateAction, useState } from 'react'

import { useAuth } from '@/lib/account/session'
import { nounsOf } from '@/lib/activities/rules'
import { problemMessage } from '@/lib/client/problems'
import type { ActivityWrite, Coordinates } from '@/lib/records'
import { wellFormed } from '@/lib/text/wellFormed'
import { useSaveForm } from '@/ui/fields/useSaveForm'
import { goBack } from '@/ui/screen/goBack'
import { useClosed } from '@/ui/screen/useClosed'
import { useNotifyIfLeft } from '@/ui/screen/useNotifyIfLeft'

import { type ActivityForm, writtenIn } from '../form/activityForm'
import { publishError, type StepProblem } from '../form/checks'
import { changed, isPhrase, refused, type Wizard } from '../form/wizard'
import { activityBody, type PlaceFields } from './activityBody'
import { knownPlace, locatePlace } from './locatePlace'
import { patchChanges } from './patchChanges'
import { postOnce } from './postOnce'
import { createActivity, type OpenForm, saveEdit } from './saveActivity'

const NOT_LOCATED: StepProblem = {
  step: 'Место',
  message: 'Не удалось определить место — выберите его из подсказок поиска.',
  inline: false,
}

function failureText({ type, stored }: ActivityForm, error: unknown, mayBePublished: boolean): string {
  const reason = problemMessage(error).trim()
  const { accusative, genitive } = nounsOf(type)
  if (mayBePublished) {
    return `Попробуйте ещё раз: если всё уже опубликовано, второй ${genitive} не появится. ${reason}`.trim()
  }
  return reason || `Не удалось ${stored ? 'сохранить' : 'создать'} ${accusative}. Проверьте поля и сеть.`
}

export function failureTitle({ type, stored }: ActivityForm, mayBePublished = false): string {
  if (mayBePublished) return type === 'trip' ? 'Поездка могла опубликоваться' : 'Встреча могла опубликоваться'
  return stored ? 'Не удалось сохранить' : 'Не удалось опубликовать'
}

/** The closed form can't look for it any more, and another one would publish a second. */
const LOOK_FIRST = 'Ответа не было. Прежде чем создавать её снова, загляните в «Мои встречи».'

const UNSURE_EDIT = 'Ответа не было. Правка могла сохраниться — нажмите «Сохранить» ещё раз.'

/** Saves the form, and gives the way on from it. */
async function publish(form: ActivityForm, body: ActivityWrite, open: OpenForm): Promise<() => void> {
  if (form.stored) {
    await saveEdit(form.stored.id, form, body, open)
    return goBack
  }
  const id = await createActivity(form, body, open)
  if (!id) return () => router.dismissTo('/feed')
  const { type, visibility, title, startsAt, capacity, communityId } = body
  const params = {
    id,
    type,
    visibility,
    title: wellFormed(title),
    place: wellFormed(form.place.trim()),
    startsAt,
    capacity,
    ...(communityId && { communityId }),
  }
  return () => router.replace({ pathname: '/created/[id]', params })
}

/** Checks the form, sends it and leaves the screen. A form that is not taken stays as it is. */
export function usePublish(
  wizard: Wizard,
  setWizard: Dispatch<SetStateAction<Wizard>>,
  center: Coordinates | null,
  stepBack?: () => void,
) {
  const { user } = useAuth()
  const notifyIfLeft = useNotifyIfLeft()
  const isClosed = useClosed()
  const { form } = wizard
  const phrase = isPhrase(wizard)
  /** Made when the form opens: it compares with what was loaded, and remembers what was sent. */
  const [write] = useState(() =>
    form.stored ? patchChanges(form.stored.id, activityBody(form, false, knownPlace(form))) : postOnce(),
  )

  const fail = (error: unknown, mayBePublished = false): void => {
    const message = failureText(form, error, mayBePublished)
    setWizard(current => ({ ...current, error: { message, sticky: true, mayBePublished } }))
    notifyIfLeft(failureTitle(form, mayBePublished), mayBePublished && isClosed() ? LOOK_FIRST : message)
  }

  /** The guests may have been told the new hour by now. */
  const doubtEdit = (): void => {
    setWizard(current => ({ ...current, error: { message: UNSURE_EDIT, sticky: true } }))
    notifyIfLeft('Правка могла сохраниться', `Проверьте ${nounsOf(form.type).accusative}, когда появится связь.`)
  }

  /** Null when the form is not to be sent. */
  const locate = async (): Promise<PlaceFields | null> => {
    const whereabouts = { id: user?.id, country: user?.country, city: user?.city, center }
    const place = await locatePlace(form, phrase, whereabouts).catch(error => void (isClosed() || fail(error)))
    // A form that a card has filled in closes without a question.
    if (isClosed() || place === undefined) return null
    if (!place) {
      setWizard(current => refused(current, NOT_LOCATED))
      notifyIfLeft(failureTitle(form), NOT_LOCATED.message)
    } else if (!place.placeTbd && place.lat !== undefined && place.lng !== undefined) {
      // Another attempt need not search again.
      const { placeId, userPlaceId, lat, lng } = place
      setWizard(current => changed(current, { placeId, userPlaceId, placeCoords: { lat, lng } }))
    }
    return place
  }

  const { saving, save, back } = useSaveForm({
    // An edit counts its choices, too: without them its guests would come at the old hour.
    typed: [writtenIn(form), form.stored && [activityBody(form, phrase, knownPlace(form)), form.helpers]],
    stepBack,
    check: () => {
      const problem = publishError(form, phrase)
      setWizard(current => (problem ? refused(current, problem) : { ...current, error: null }))
      return !problem
    },
    whenUploaded: locate,
    send: place => publish(form, activityBody(form, phrase, place), { write, isClosed }),
    leave: goOn => goOn(),
    onFailure: (error, mayBeDone) => (form.stored && mayBeDone ? doubtEdit() : fail(error, mayBeDone)),
  })
  return { busy: saving, publish: save, back }
}
