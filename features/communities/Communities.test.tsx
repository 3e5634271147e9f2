/*
 * Drives the community list, a single community and its member list against a test service, signed
 * in as the same user throughout. Each test opens its screens as routes, acts through the labels
 * and texts on them, and waits for what should appear. The service keeps its state between
 * requests, so a change made on one screen can be checked on another.
 */
import '@/test/flashList'

import { act, fireEvent, screen } from '@testing-library/react-native'
import { router, Stack } from 'expo-router'

import { Blank, openApp } from '@/test/openApp'
import { communityId, personId, useTestService } from '@/test/service'
import { press, seeToast } from '@/test/steps'

import { Communities } from './Communities'
import { CommunityMembers } from './CommunityMembers'
import { CommunityPane } from './CommunityPane'

const service = useTestService()

test('a community that was found and joined says so in the search, too', async () => {
  await service.signInAs('masha')
  const Community = () => <CommunityPane id={communityId('yazyki')} />
  openApp('/', { index: Communities, 'community/[id]': Community }, Stack)
  fireEvent.changeText(await screen.findByPlaceholderText('Найти сообщество'), 'испан')
  await press('Скажи это по-испански')
  await press('Вступить')
  await screen.findByText('Выйти из сообщества')
  act(() => router.back())
  // The search typed before is still there after the way back, and its row must now tell of the
  // membership. The list may still count as hidden at this moment, so hidden elements are searched
  // as well.
  await screen.findByText(/^Вы состоите · 6 участников/, { includeHiddenElements: true })
})

test('whoever asks to join can be looked at before the answer', async () => {
  await service.signInAs('masha')
  openApp('/', { index: () => <CommunityMembers id={communityId('nastolki')} />, 'user/[id]': Blank })
  await press(/^Полина/)
  expect(screen).toHavePathname(`/user/${personId('polina')}`)
})

test('the next name may be typed while somebody is still being added', async () => {
  await service.signInAs('masha')
  openApp('/', { index: () => <CommunityMembers id={communityId('nastolki')} /> })
  await press('Добавить участников')
  const field = () => screen.getByLabelText('Найти по имени')
  fireEvent.changeText(field(), 'Вера')
  // The answer is held back so that the next name is typed while the first person is still being
  // added.
  const release = service.hold('POST /communities/*/members')
  await press('Добавить: Вера Ильина')
  fireEvent.changeText(field(), 'Поли')
  release()
  await seeToast('Добавили')
  await press(/^Убрать Вера Ильина/)
  // The success of the first adding must not empty the field, which holds another name by then.
  expect(field()).toHaveDisplayValue('Поли')
})
