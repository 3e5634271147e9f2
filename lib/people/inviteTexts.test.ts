/*
 * Checks what inviteFriends hands to the share sheet and when it shows a toast instead. The
 * service's answer is scripted, and spies on Share and ToastAndroid record the message or the
 * words shown.
 */
import { Share, ToastAndroid } from 'react-native'

import { fakeRequests } from '@/test/fakeRequests'

import { inviteFriends } from './inviteTexts'

// The `other` link wins when both are there; without a url in it, the `web` one is taken.
test.each([
  ['{"targets":{"other":{"url":"https://a"},"web":{"url":"https://b"}}}', 'https://a'],
  ['{"targets":{"other":{},"web":{"url":"https://b"}}}', 'https://b'],
])('with %s it shares %s', async (text, link) => {
  const share = jest.spyOn(Share, 'share').mockResolvedValue({ action: 'dismissedAction' })
  fakeRequests().next({ status: 200, text })
  await inviteFriends()
  expect(share).toHaveBeenLastCalledWith({
    message: `Собираю встречи здесь — запись по ссылке, без приложения\n${link}`,
  })
})

test('a link may take its time; a browser that by then opens no share sheet leads to a word, too', async () => {
  jest.useFakeTimers()
  const share = jest.spyOn(Share, 'share').mockRejectedValue(new Error('too late'))
  const toast = jest.spyOn(ToastAndroid, 'show').mockClear()
  fakeRequests().next({ status: 200, text: '{"targets":{"web":{"url":"https://b"}}}', seconds: 7 })
  // Not awaited, since it can't end until the fake clock moves. At 6 seconds the answer is still
  // out and no toast may show; at 7 it arrives, sharing is tried, and its rejection brings the
  // toast.
  void inviteFriends()
  await jest.advanceTimersByTimeAsync(6000)
  expect(toast).not.toHaveBeenCalled()
  await jest.advanceTimersByTimeAsync(1000)
  expect(share).toHaveBeenCalled()
  expect(toast.mock.lastCall?.[0]).toMatch(/^Нет связи/)
  jest.useRealTimers()
})

test('without a link it says so instead of sharing nothing', async () => {
  // Clearing drops shares counted earlier, which would otherwise spoil the last check.
  const share = jest.spyOn(Share, 'share').mockClear()
  const toast = jest.spyOn(ToastAndroid, 'show')
  fakeRequests().next({ status: 500 })
  await inviteFriends()
  expect(toast.mock.lastCall?.[0]).toMatch(/^Нет связи/)
  expect(share).not.toHaveBeenCalled()
})
