import { Contact } from 'expo-contacts'
import { isAvailableAsync, sendSMSAsync } from 'expo-sms'

import { activityOf } from '@/test/activity'
import { meetingId, useTestService } from '@/test/service'
import { toasts } from '@/test/steps'

import { inviteBySms } from './inviteBySms'

jest.mock('expo-contacts', () => ({
  requestPermissionsAsync: async () => ({ granted: true }),
  Contact: { presentPicker: jest.fn() },
}))
jest.mock('expo-sms', () => ({ isAvailableAsync: jest.fn(async () => true), sendSMSAsync: jest.fn() }))

const pick = (name: string, ...numbers: string[]) =>
  jest.mocked(Contact.presentPicker).mockResolvedValue({
    getFullName: async () => name,
    getPhones: async () => numbers.map(number => ({ number })),
  } as unknown as Contact)

const service = useTestService()
beforeEach(() => {
  jest.clearAllMocks()
  return service.signInAs('masha')
})

// Android calls a contact without a name by their number.
test.each(['  ', '+79990000000'])('writes to the first number there is, and doesn’t greet «%s» by name', async name => {
  pick(name, '', '+79990000000')
  await inviteBySms(activityOf({ id: meetingId('kofe') }))
  const text = expect.stringMatching(/^Привет! Собираю «Кофе» — .*\d:\d\d, Кафе.*\nhttp.*invite_guest/)
  expect(sendSMSAsync).toHaveBeenCalledWith(['+79990000000'], text)
  expect(toasts()).toEqual([])
})

test('sends no link into a meeting for the invited by which nobody gets in', async () => {
  const dinner = activityOf({ id: meetingId('pasta'), visibility: 'inviteOnly' })
  pick('Яна', '+7')
  await inviteBySms(dinner)
  expect(sendSMSAsync).toHaveBeenCalledWith(['+7'], expect.stringContaining('invite_guest'))
  service.refuse('GET /activities/*/guest-link', { status: 500 })
  await inviteBySms(dinner)
  expect(sendSMSAsync).toHaveBeenCalledTimes(1)
  expect(toasts()).toEqual([expect.stringContaining('Не удалось получить ссылку')])
})

test('says why nothing can be sent', async () => {
  pick('Яна', '')
  await inviteBySms(activityOf())
  pick('Яна', '+7')
  jest.mocked(isAvailableAsync).mockResolvedValueOnce(false)
  await inviteBySms(activityOf())
  jest.mocked(Contact.presentPicker).mockRejectedValue(new Error('no picker'))
  await inviteBySms(activityOf())
  expect(toasts()).toEqual([
    'Нет номера. У выбранного контакта нет телефона.',
    'SMS недоступны. На этом устройстве нельзя отправить SMS.',
    'Контакты недоступны. Не удалось открыть список контактов.',
  ])
  expect(sendSMSAsync).not.toHaveBeenCalled()
})
