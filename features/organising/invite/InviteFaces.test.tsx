import { render, screen, userEvent, waitFor } from '@testing-library/react-native'

import { activityOf } from '@/test/activity'
import { fakeRequests } from '@/test/fakeRequests'

import { InviteFaces } from './InviteFaces'

const people = ['Анна', 'Борис', 'Вера', 'Глеб', 'Дина'].map((name, index) => ({
  id: `${index}`,
  name,
  initials: name[0],
  source: 'circle',
  invited: name === 'Анна',
}))
const candidates = { status: 200, text: JSON.stringify({ candidates: people }) }
const thread = { status: 200, text: '{"thread":{"id":"chat"}}' }
const done = { status: 200, text: '{}' }

const shown = () => people.map(({ name }) => name).filter(name => screen.queryByText(name))
const inviteButtons = () => screen.findAllByRole('button', { name: 'Позвать' })

test('the next person takes the place of one who was invited', async () => {
  fakeRequests().next(candidates, done, thread, done, done)
  const onInvited = jest.fn()
  render(<InviteFaces facts={activityOf()} title="Позвать лично" onInvited={onInvited} />)
  const [, vera] = await inviteButtons()
  expect(shown()).toEqual(['Борис', 'Вера', 'Глеб'])

  await userEvent.press(vera!)
  await waitFor(() => expect(shown()).toEqual(['Борис', 'Глеб', 'Дина']))
  expect(onInvited.mock.calls).toEqual([['2']])
})

test('somebody who could not be invited stays', async () => {
  fakeRequests().next(candidates, { status: 403 })
  const onInvited = jest.fn()
  render(<InviteFaces facts={activityOf()} title="Позвать лично" onInvited={onInvited} />)
  await userEvent.press((await inviteButtons())[0]!)
  await waitFor(async () => expect(await inviteButtons()).toHaveLength(3))
  expect(shown()).toEqual(['Борис', 'Вера', 'Глеб'])
  expect(onInvited).not.toHaveBeenCalled()
})

test('nobody can be invited again while their invitation is on its way', async () => {
  fakeRequests().next(candidates, 'silence', 'silence')
  render(<InviteFaces facts={activityOf()} title="Позвать лично" />)
  const [boris, vera] = await inviteButtons()
  await userEvent.press(boris!)
  await userEvent.press(vera!)
  expect(await inviteButtons()).toHaveLength(1)
})

test('takes no room with nobody to invite', async () => {
  fakeRequests().next({ status: 500 })
  render(<InviteFaces facts={activityOf()} title="Позвать лично" />)
  await waitFor(() => expect(screen.toJSON()).toBeNull())
})
