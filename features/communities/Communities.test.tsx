import '@/test/flashList'

import { act, fireEvent, screen } from '@testing-library/react-native'
import { router, Stack } from 'expo-router'

import { openApp } from '@/test/openApp'
import { communityId, useTestService } from '@/test/service'
import { press } from '@/test/steps'

import { Communities } from './Communities'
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
  await screen.findByText(/^Вы состоите · 6 участников/, { includeHiddenElements: true })
})
