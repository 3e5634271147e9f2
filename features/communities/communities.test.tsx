/*
 * Runs the screens against a test service and checks what they show when its state changes behind
 * their back. Each test signs in before it opens the app, then finds an element to be sure the
 * first load is over, and only then causes the trouble.
 */
import '@/test/flashList'

import { act, screen, userEvent } from '@testing-library/react-native'
import { router, Stack } from 'expo-router'

import { delay } from '@/lib/async/waiting'
import { Blank, openApp } from '@/test/openApp'
import { communityId, personId, useTestService } from '@/test/service'

import { Communities } from './Communities'
import { CommunityMembers } from './CommunityMembers'

const service = useTestService()

const Members = () => <CommunityMembers id={communityId('nastolki')} />

// The refusal is set after leaving, so the first load succeeds and only the read on the way back
// meets the 409. The pause lets that answer arrive; a check made at once would pass before the
// list had any chance to vanish.
test('the communities stay when they cannot be read again on the way back', async () => {
  await service.signInAs('masha')
  openApp('/', { index: Communities, other: Blank }, Stack)
  await screen.findByRole('button', { name: /^Настольный четверг/ })
  act(() => router.push('/other'))
  service.refuse('GET /me/communities', { status: 409 })
  act(() => router.back())
  await act(() => delay(100))
  expect(screen.getByRole('button', { name: /^Настольный четверг/ })).toBeOnTheScreen()
})

// The button is found before the other editor approves, so the press acts on a request that is
// already answered. The count of 1 shows that the other request is still listed.
test('a request that another editor has answered goes away', async () => {
  await service.signInAs('masha')
  openApp('/', { index: Members })
  const refusal = await screen.findByRole('button', { name: 'Отклонить: Полина Ершова' })
  await service.act('ilya', `POST /communities/${communityId('nastolki')}/members/${personId('polina')}/approve`)
  await userEvent.press(refusal)
  await screen.findByText('Заявки · 1')
})
