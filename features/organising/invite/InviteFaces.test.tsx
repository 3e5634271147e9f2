import { act, render, screen, userEvent, waitFor } from '@testing-library/react-native'

import { delay } from '@/lib/async/waiting'
import { followOthers } from '@/lib/client/liveUpdates'
import { DOUBLE_TAP_MS } from '@/lib/device/taps/doubleTap'
import type { InviteCandidate, Notification } from '@/lib/records'
import { firstNameOf } from '@/lib/text/format'
import { activityOf } from '@/test/activity'
import { fakeRequests } from '@/test/fakeRequests'
import { sendLive } from '@/test/liveSocket'
import { meetingId, useTestService } from '@/test/service'
import { seeToast } from '@/test/steps'

import { InviteFaces } from './InviteFaces'

const service = useTestService()

const inviteButtons = () => screen.findAllByRole('button', { name: /^Позвать: / })

const seeInvited = (...names: (string | undefined)[]) =>
  screen.findByText(`Позвали: ${names.map(firstNameOf).join(', ')}`)

async function open() {
  const id = meetingId('kofe')
  await service.signInAs('masha')
  const { candidates } = await service.act<{ candidates: InviteCandidate[] }>(
    'masha',
    `GET /activities/${id}/invite-candidates`,
  )
  const names = candidates.filter(({ invited }) => !invited).map(({ name }) => name)
  render(<InviteFaces activity={activityOf({ id })} title="Позвать лично" />)
  const shown = () => names.filter(name => screen.queryByText(name))
  const buttons = await inviteButtons()
  // Meant for what stood there before.
  await userEvent.press(buttons[0]!)
  await act(() => delay(DOUBLE_TAP_MS))
  return { names, shown, buttons }
}

test('the next person takes the place of one who was invited', async () => {
  const { names, shown, buttons } = await open()
  expect(shown()).toEqual(names.slice(0, 3))
  await userEvent.press(buttons[1]!)
  await waitFor(() => expect(shown()).toEqual([names[0], names[2], names[3]]))
  // They have just moved there: the press was meant for somebody else.
  await userEvent.press(buttons[2]!)
  await act(() => delay(50))
  await seeInvited(names[1])
  expect(service.requests().filter(({ path }) => path.endsWith('/invitations'))).toHaveLength(1)
})

test('the last one is told of, too', async () => {
  const path = `/activities/${meetingId('kofe')}` as const
  const { candidates } = await service.act<{ candidates: InviteCandidate[] }>('masha', `GET ${path}/invite-candidates`)
  const [last, ...others] = candidates.filter(({ invited }) => !invited)
  await service.act('masha', `POST ${path}/invitations`, { userIds: others.map(({ id }) => id) })
  const { buttons } = await open()
  await userEvent.press(buttons[0]!)
  await seeInvited(last?.name)
  expect(screen.queryByRole('button')).toBeNull()
})

test('somebody who could not be invited stays', async () => {
  service.refuse('POST /activities/*/invitations', { status: 403 })
  const { names, shown, buttons } = await open()
  await userEvent.press(buttons[0]!)
  await waitFor(async () => expect(await inviteButtons()).toHaveLength(3))
  expect(shown()).toEqual(names.slice(0, 3))
  expect(screen.queryByText(/^Позвали/)).toBeNull()
})

test('somebody who was invited without the message stays until it is sent, too', async () => {
  service.refuse('POST /messages', { status: 503, times: 1 })
  const { names, shown, buttons } = await open()
  await userEvent.press(buttons[0]!)
  await seeToast('Не удалось позвать')
  await waitFor(async () => expect(await inviteButtons()).toHaveLength(3))
  expect(shown()).toEqual(names.slice(0, 3))
  await userEvent.press((await inviteButtons())[0]!)
  await seeInvited(names[0])
  expect(shown()).toEqual(names.slice(1, 4))
})

test('nobody can be invited again while their invitation is on its way', async () => {
  const release = service.hold('POST /activities/*/invitations')
  const { names, buttons } = await open()
  await userEvent.press(buttons[0]!)
  await userEvent.press(buttons[1]!)
  expect(await inviteButtons()).toHaveLength(1)
  release()
  await seeInvited(names[0], names[1])
})

test('nobody is offered who has come by themselves', async () => {
  const { names, shown } = await open()
  const stopListening = followOthers()
  await service.act('ilya', `POST /activities/${meetingId('kofe')}/join`)
  sendLive('notification.created', { notification: { data: { activityId: meetingId('kofe') } } as Notification })
  await waitFor(() => expect(shown()).toEqual(names.slice(1, 4)))
  stopListening()
})

test('people who did not load can be asked for again', async () => {
  service.refuse('GET /activities/*/invite-candidates', { status: 500 })
  await service.signInAs('masha')
  render(<InviteFaces activity={activityOf({ id: meetingId('kofe') })} title="Позвать лично" />)
  const again = await screen.findByRole('button', { name: 'Повторить' })
  service.calm()
  await userEvent.press(again)
  expect(await inviteButtons()).toHaveLength(3)
})

test('takes no room with nobody to invite', async () => {
  fakeRequests().next({ status: 200, text: '{"candidates":[]}' })
  render(<InviteFaces activity={activityOf()} title="Позвать лично" />)
  await waitFor(() => expect(screen.toJSON()).toBeNull())
})
