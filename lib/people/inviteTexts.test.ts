import { Share, ToastAndroid } from 'react-native'

import { fakeRequests } from '@/test/fakeRequests'

import { inviteFriends } from './inviteTexts'

test.each([
  ['{"targets":{"other":{"url":"https://a"},"web":{"url":"https://b"}}}', 'https://a'],
  ['{"targets":{"other":{},"web":{"url":"https://b"}}}', 'https://b'],
])('with %s it shares %s', async (text, link) => {
  const share = jest.spyOn(Share, 'share').mockRejectedValue(new Error('closed'))
  fakeRequests().next({ status: 200, text })
  await inviteFriends()
  expect(share).toHaveBeenLastCalledWith({
    message: `Собираю встречи здесь — запись по ссылке, без приложения\n${link}`,
  })
})

test('without a link it says so instead of sharing nothing', async () => {
  const share = jest.spyOn(Share, 'share').mockClear()
  const toast = jest.spyOn(ToastAndroid, 'show')
  fakeRequests().next({ status: 500 })
  await inviteFriends()
  expect(toast.mock.lastCall?.[0]).toMatch(/^Нет связи/)
  expect(share).not.toHaveBeenCalled()
})
