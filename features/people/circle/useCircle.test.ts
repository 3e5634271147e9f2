/*
 * Checks that an accepted request returns to the incoming list, in the same order, when the
 * connection is cut during the accept call and any further reading of the circle is refused with
 * 503, so that the outcome stays unknown.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native'

import { useTestService } from '@/test/service'
import { seeToast } from '@/test/steps'

import { useCircle } from './useCircle'

const service = useTestService()

test('a request is back in its place when nobody can say what became of it', async () => {
  await service.signInAs('masha')
  const { result } = renderHook(useCircle)
  await waitFor(() => expect(result.current.lists?.incoming).toHaveLength(2))
  const before = result.current.lists!.incoming
  service.refuse('POST /circle/requests/*/accept', { cut: 'connection' })
  service.refuse('GET /circle', { status: 503 })

  await act(() => result.current.answer({ request: before[1]!, accepts: true }))
  await seeToast('Не удалось ответить на заявку')
  expect(result.current.lists?.incoming).toEqual(before)
})
