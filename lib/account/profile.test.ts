import { useTestService } from '@/test/service'

import { patchProfile } from './profile'

const service = useTestService()

test('an interest whose saving got no answer is saved, though the service writes it in small letters', async () => {
  await service.signInAs('masha')
  service.refuse('PATCH /me', { cut: 'answer', times: 1 })
  expect(await patchProfile({ interestTags: ['Винил'] })).toMatchObject({ interestTags: ['винил'] })
})
