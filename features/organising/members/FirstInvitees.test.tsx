import { act, render, screen, userEvent, waitFor } from '@testing-library/react-native'

import { activityOf } from '@/test/activity'
import { meetingId, useTestService } from '@/test/service'
import { seeToast } from '@/test/steps'

import { FirstInvitees } from './FirstInvitees'

const service = useTestService()

const asked = (call: string) => service.requests().filter(({ path }) => path.endsWith(call))
const inviteButtons = () => screen.findAllByRole('button', { name: /^Позвать: / })

test('somebody who was invited without the message can be invited again', async () => {
  await service.signInAs('masha')
  service.refuse('POST /messages', { status: 503, times: 1 })
  render(<FirstInvitees activity={activityOf({ id: meetingId('kofe') })} />)
  const { length: offered } = await inviteButtons()
  await userEvent.press((await inviteButtons())[0]!)
  await seeToast('Не удалось позвать')
  // The service counts them as invited by now.
  await waitFor(() => expect(asked('/invite-candidates')).toHaveLength(2))
  await act(() => service.act('masha', 'GET /auth/me'))
  expect(await inviteButtons()).toHaveLength(offered)

  await userEvent.press((await inviteButtons())[0]!)
  await screen.findByRole('button', { name: /^Позвали: / })
  expect(asked('/messages')).toHaveLength(2)
})
