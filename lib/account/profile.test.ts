/*
 * Checks that an edit whose answer was lost is sent again and returns the record as the service
 * stored it, and that a refused value is explained by the service's message instead of
 * SAVE_FAILED.
 */
import { useTestService } from '@/test/service'

import { ApiError } from '../client/api'
import { patchProfile, saveProblem } from './profile'

const service = useTestService()

test('an interest whose saving got no answer is saved, though the service writes it in small letters', async () => {
  await service.signInAs('masha')
  service.refuse('PATCH /me', { cut: 'answer', times: 1 })
  expect(await patchProfile({ interestTags: ['Винил'] })).toMatchObject({ interestTags: ['винил'] })
})

test.each([400, 422])('a value refused with %d is told in the service’s words', status => {
  const refusal = new ApiError({ status, code: 'INVALID', message: 'Имя слишком длинное' })
  expect(saveProblem(refusal)).toBe('Имя слишком длинное')
})
