/*
 * Checks the trophy card by itself and then the screen that shows it, against a test service with
 * masha signed in. She hosts one of the two meetings used and is a guest at the other, which
 * decides whether gathering again is offered. Sharing is caught by a spy, so the tests compare the
 * text that would have gone to the chat.
 */
import { act, screen, waitFor } from '@testing-library/react-native'
import { router } from 'expo-router'
import { Share } from 'react-native'

import { startSeries } from '@/lib/activities/after/recaps'
import { activityOf } from '@/test/activity'
import { Blank, GatedStack, openApp } from '@/test/openApp'
import { meetingId, type MeetingKey, personId, useTestService } from '@/test/service'
import { press, seeToast } from '@/test/steps'

import { Trophy } from './Trophy'
import { TrophyScreen } from './TrophyScreen'

const service = useTestService()

/**
 * Made once for the whole file, so its calls pile up from test to test; beforeEach clears them, or
 * shared() would also return the messages of earlier tests.
 */
const share = jest.spyOn(Share, 'share').mockResolvedValue({ action: 'sharedAction' })
const shared = () => share.mock.calls.map(([{ message }]) => message)

beforeEach(async () => {
  share.mockClear()
  await service.signInAs('masha')
})

describe('the card', () => {
  const card = () => <Trophy meeting={activityOf({ id: meetingId('obed') })} accent />

  test('counts the host in, asks for the summary at each tap, and gathers again', async () => {
    // Only the first request for the summary fails. The single message expected after two taps
    // shows that the failed tap shared nothing and that the second one asked again.
    service.refuse('GET /activities/*/share-summary', { status: 400, times: 1 })
    openApp('/', { index: card, create: Blank })
    await screen.findByText('Нас было 5')
    await press('Поделиться в чат')
    await seeToast('Итог не собрался')
    await press('Поделиться в чат')
    await waitFor(() => expect(shared()).toEqual(['Долгий обед без повода: нас было 5']))
    await press('Собрать снова')
    expect(screen).toHavePathnameWithParams(`/create?repeatOf=${meetingId('obed')}`)
  })

  test('shows the faces of those who came', async () => {
    // Marking lena alone as absent takes one from the five: those without a mark still count as
    // having come, which gives 4.
    const entries = [{ userId: personId('lena'), attended: false }]
    await service.act('masha', `POST /activities/${meetingId('obed')}/attendance`, { entries })
    openApp('/', { index: card })
    await screen.findByText('Нас было 4')
    // The letters on the faces are hidden from accessibility, and queries skip such elements by
    // default. Without this option the check that lena's are missing would pass even if they were
    // drawn.
    const letters = { includeHiddenElements: true }
    // These letters are awaited first, so that the absence of the others is checked once the faces
    // have loaded.
    await screen.findByText('ДО', letters)
    expect(screen.queryByText('ЕФ', letters)).toBeNull()
  })
})

describe('the screen', () => {
  const open = (key: MeetingKey) => openApp('/', { index: () => <TrophyScreen id={meetingId(key)} /> })

  test('a guest counts those who came, and cannot gather them again', async () => {
    open('vchera')
    await screen.findByText('Нас было 7')
    expect(screen.queryByRole('button', { name: 'Собрать снова' })).toBeNull()
  })

  // A public meeting shows one line about the next one and adds a link to the message. With
  // inviteOnly there is no such line, and the message has to end right after the count.
  test.each([
    ['public', 1, /нас было 5\nhttp.+\/a\//],
    ['inviteOnly', 0, /нас было 5$/],
  ])('strangers hear of the next meeting of a series where a link opens it: %s', async (visibility, lines, message) => {
    await service.act('masha', `PATCH /activities/${meetingId('obed')}`, { visibility })
    await service.act('masha', `POST /activities/${meetingId('obed')}/series`, {})
    open('obed')
    await press('Поделиться в чат')
    expect(screen.queryAllByText(/^Следующая — .+, 5 мест$/)).toHaveLength(lines)
    expect(shared()).toEqual([expect.stringMatching(message)])
  })

  test('«Повторить» asks for everything again, the people too', async () => {
    // Each refusal is used up by the first load, so a single press of «Повторить» finds both
    // requests answered.
    service.refuse('GET /activities/*', { status: 400, times: 1 })
    service.refuse('GET /activities/*/members', { status: 400, times: 1 })
    open('obed')
    await screen.findByText('Итог пока не собрался')
    await press('Повторить')
    await screen.findByText('Нас было 5')
  })

  test('the picture stays when a part of it can’t be read again', async () => {
    openApp('/', { index: () => <TrophyScreen id={meetingId('obed')} />, create: Blank }, GatedStack)
    await press('Собрать снова')
    // The series starts while another screen is on top, so the line about the next meeting can
    // come only from the load on return. The refusal is set after the first load and hits just one
    // part of the second, which must not replace the picture with an error.
    await startSeries(meetingId('obed'))
    service.refuse('GET /activities/*', { status: 400, times: 1 })
    act(() => router.back())
    await screen.findByText(/^Следующая/)
  })
})
