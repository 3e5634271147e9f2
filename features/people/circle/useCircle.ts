import { useLoad } from '@/lib/async/useLoad'
import { notifyFailure } from '@/lib/client/problems'
import { acceptCircleRequest, askToJoinCircle, declineCircleRequest, loadCircle } from '@/lib/people/circle'
import type { Person } from '@/lib/records'

import { type CircleRequest, withAnswer, withAsked, withoutAnswer } from './circleRules'

export function useCircle() {
  const circle = useLoad(loadCircle, [])

  const answer = async (request: CircleRequest, accepts: boolean) => {
    const send = accepts ? acceptCircleRequest : declineCircleRequest
    circle.update(lists => withAnswer(lists, request, accepts))
    try {
      await send(request.id)
      // Another answer's failure may have reloaded the lists meanwhile.
      circle.amend(lists => withAnswer(lists, request, accepts))
    } catch (error) {
      notifyFailure('Не удалось ответить на заявку', error)
      // First by ourselves: without a network the reload fails too.
      circle.amend(lists => withoutAnswer(lists, request))
      void circle.reload()
    }
  }

  const ask = (person: Person) =>
    askToJoinCircle(person.id).then(
      () => circle.amend(lists => withAsked(lists, person)),
      error => notifyFailure('Не удалось отправить заявку', error),
    )

  return { circle, answer, ask }
}
