/*
 * Loads the circle and lays the answers still being sent over it, so a pressed request leaves the
 * list at once. A success writes the answer into the loaded circle; a failure drops the overlay,
 * and the request shows again if the loaded circle still holds it. A push reloads the circle.
 */
import { useState } from 'react'

import { useLoad } from '@/lib/async/useLoad'
import { isRefusal } from '@/lib/client/api'
import { notifyFailure } from '@/lib/client/problems'
import { acceptCircleRequest, askToJoinCircle, declineCircleRequest, loadCircle } from '@/lib/people/circle'
import { useOnPush } from '@/lib/push/useOnPush'
import type { Person } from '@/lib/records'

import { type Answer, withAnswer, withAsked } from './circleRules'

export function useCircle() {
  const circle = useLoad(loadCircle, [], { once: true, hears: ['blocks'] })
  useOnPush(circle.reload)
  // Only lie over the lists: a request whose answer fails is back in its place, and not under the next press.
  const [answers, setAnswers] = useState<Answer[]>([])

  const answer = async (given: Answer) => {
    const send = given.accepts ? acceptCircleRequest : declineCircleRequest
    setAnswers(held => [...held, given])
    try {
      await send(given.request.id)
      // The loaded lists take the answer before the overlay lets go of it below, so the row
      // doesn't flash back in between. Applying it twice gives the same lists, as withAnswer
      // removes by id before it adds.
      circle.update(lists => withAnswer(lists, given))
    } catch (error) {
      // The request may be gone.
      if (isRefusal(error)) await circle.reload()
      notifyFailure('Не удалось ответить на заявку', error)
    }
    setAnswers(held => held.filter(other => other !== given))
  }

  const ask = (person: Person) =>
    askToJoinCircle(person.id).then(
      () => circle.amend(lists => withAsked(lists, person)),
      error => notifyFailure('Не удалось отправить заявку', error),
    )

  return { circle, lists: circle.data && answers.reduce(withAnswer, circle.data), answer, ask }
}
