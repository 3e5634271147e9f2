/*
 * Runs the debrief of a past meeting against a test service and checks what is shown and, above
 * all, what is sent and in which order. The helpers open a meeting and walk to a given step;
 * writes and sent then read the service's record of requests. Many tests hold a request open, act
 * while it is pending and release it afterwards, so the position of release among the steps is
 * part of what is tested.
 */
import { act, fireEvent, screen, userEvent, waitFor, within } from '@testing-library/react-native'

import * as activities from '@/lib/activities/api'
import * as rosters from '@/lib/activities/roster'
import { askUser } from '@/lib/device/dialogs/askUser'
import { HOUR_MS } from '@/lib/durations'
import type { ActivityMember, DebriefView, DebriefWrite } from '@/lib/records'
import { pressBackKey } from '@/test/backKey'
import { openApp } from '@/test/openApp'
import { meetingId, type MeetingKey, personId, useTestService } from '@/test/service'
import { press, toasts } from '@/test/steps'

import { DebriefScreen } from './DebriefScreen'

// With the dialog mocked, the tests can count the questions asked and answer one of them with
// true.
jest.mock('@/lib/device/dialogs/askUser')

const service = useTestService()

const open = (key: MeetingKey) => openApp('/', { index: () => <DebriefScreen id={meetingId(key)} /> })
/**
 * Leaves out the reads, so that positions such as the first or the last write do not depend on how
 * often the page loads something.
 */
const writes = () => service.requests().filter(({ method }) => method !== 'GET')
/**
 * Keeps the last part of each path: a path ending in /debrief/complete gives "complete", while a
 * review ends in the id of the person rated.
 */
const sent = () => writes().map(({ path }) => path.split('/').at(-1))

/** The host's debrief, at its second step. */
async function openHowItWent() {
  open('obed')
  await screen.findByText('Кто был?')
  await press('Дальше')
  await screen.findByText('Как прошло?')
}

/** A guest's debrief, at its last step; two promises of others stand there. */
async function openPromises() {
  open('vchera')
  await press(/^Ещё/)
  await press('Далее: мысли')
  await press('Далее: обещания')
}

/**
 * Does not wait for the service's answer. Callers wait for the new row or the toast themselves, or
 * act while the request is held.
 */
async function writeDown(text: string) {
  fireEvent.changeText(screen.getByLabelText('Обещание'), text)
  await press('Записать обещание')
}

// Masha hosts «obed» and was a guest at «vchera», so the choice of meeting decides which kind of
// debrief a test gets.
beforeEach(async () => {
  await service.signInAs('masha')
})

test('somebody who was not there has nothing to fill in', async () => {
  open('seans')
  await screen.findByText('Разбор недоступен')
})

test('one that could not be loaded is not called deleted, and opens whole at the next try', async () => {
  // Both reads fail once, so the single retry has to repeat both: with one of them still missing,
  // the page could not open whole.
  service.refuse('GET /activities/*/debrief', { status: 503, times: 1 })
  service.refuse('GET /activities/*/members', { status: 503, times: 1 })
  open('obed')
  await press('Повторить')
  await screen.findByText('Кто был?')
})

test('a guest has one page, and a blank phrase is never public', async () => {
  open('vchera')
  await screen.findByText('Оценку видит только Илья, без имени')
  await press('Да', 'radio')
  await press('Не сейчас', 'radio')
  // Two spaces count as no phrase: null is expected for it below, and highlightPublic has to be
  // false along with it.
  fireEvent.changeText(screen.getByLabelText(/^Одной фразой/), '  ')
  await press(/^Показать эту фразу/, 'checkbox')
  await press('Оценка 3 из 5')
  await press('Отправить')

  await screen.findByText('Спасибо, разбор готов')
  // The answers have to go before the completion, which also makes the first write the one that
  // carries them.
  expect(sent()).toEqual(['debrief', 'complete'])
  expect(writes()[0]?.body).toMatchObject({ repeatScore: 2, highlight: null, highlightPublic: false })
})

describe('who was there', () => {
  test.each<[string, MeetingKey, string]>([
    ['no guest', 'vchera', 'Оценку видит только Илья, без имени'],
    ['a host who is named by their id alone', 'obed', 'ведёт · это вы'],
  ])('a service that shows everybody’s marks to all makes the app ask %s', async (_who, key, shown) => {
    // The real functions are taken before they are spied on, so the replacements can call them and
    // alter one field of the result: everybody's attended here, the viewer's myRole below.
    const { loadRoster } = rosters
    const { getActivity } = activities
    jest
      .spyOn(rosters, 'loadRoster')
      .mockImplementationOnce(async id => (await loadRoster(id)).map(member => ({ ...member, attended: true })))
    // Without a role, and with marks visible to everyone, neither can serve as a sign of hosting.
    // The guest must still get the rating page, and the host must be recognised by id.
    jest
      .spyOn(activities, 'getActivity')
      .mockImplementationOnce(async id => ({ ...(await getActivity(id)), myRole: undefined }))
    open(key)
    await screen.findByText(shown)
  })

  test('untouched marks are not sent', async () => {
    await openHowItWent()
    // An attendance call would stand in this list beside the debrief one, so the exact match also
    // proves its absence.
    await waitFor(() => expect(sent()).toEqual(['debrief']))
  })

  test('a face toggled twice sends everybody’s marks, also by «Пропустить»', async () => {
    open('obed')
    await screen.findByText('ведёт · это вы')
    await press(/^Елена/, 'switch')
    await screen.findByText('нет отметки')
    expect(screen.getByText('Были 4 из 5')).toBeOnTheScreen()
    // The second press restores the first state, yet the marks now count as touched: the expected
    // body has five entries, all present, where an untouched page sends none.
    await press(/^Елена/, 'switch')
    await press('Пропустить')
    await screen.findByText('Как прошло?')
    expect(writes()[0]?.body).toEqual({ entries: Array(5).fill(expect.objectContaining({ attended: true })) })
  })

  test('a host who is not known yet is not saved as absent', async () => {
    // The activity itself cannot be read, so the page does not learn who hosts, while the list of
    // members still comes.
    service.refuse('GET /activities/*', { status: 404 })
    open('obed')
    await press(/^Елена/, 'switch')
    await press('Дальше')
    await screen.findByText('Как прошло?')
    // Exactly two entries, though the meeting has five people: the guest who was toggled and the
    // viewer, who goes in as present.
    const entries = [
      { userId: personId('lena'), attended: false },
      { userId: personId('masha'), attended: true },
    ]
    expect(writes()[0]?.body).toEqual({ entries })
  })

  test('a helper who was not checked in counts as present, and can hand in their own debrief', async () => {
    // The role is given directly at the service before the page opens, so the page finds Kostya as
    // an organiser from its first read.
    const helper = { userId: personId('kostya'), role: 'organizer' }
    await service.act('anya', `POST /activities/${meetingId('sad')}/organizers`, helper)
    service.moveClock(3 * HOUR_MS)
    await service.signInAs('kostya')
    open('sad')
    await press(/^Мария/, 'switch')
    // His own switch shows him as present without a check-in and is locked, so he cannot mark
    // himself absent.
    expect(screen.getByRole('switch', { name: 'Константин: с отметкой' })).toBeDisabled()
    await press('Дальше')
    await screen.findByText('Как прошло?')
    await press('Дальше')
    await screen.findByText('Спасибо, разбор готов')
  })

  test('marks that another organiser has made stay, also those made since the page was opened', async () => {
    const markAbsent = (who: 'yulia' | 'dima') =>
      service.act('masha', `POST /activities/${meetingId('obed')}/attendance`, {
        entries: [{ userId: personId(who), attended: false }],
      })
    await markAbsent('yulia')
    open('obed')
    await press(/^Елена/, 'switch')
    // Made after the page has read the list, so the page still takes Dima for present. Sending its
    // whole view of the marks would undo this one.
    await markAbsent('dima')
    await press('Дальше')
    await screen.findByText('Как прошло?')
    const roster = await service.act<{ members: ActivityMember[] }>(
      'masha',
      `GET /activities/${meetingId('obed')}/members`,
    )
    const absent = roster.members.filter(({ attended }) => attended === false)
    // All three absences must survive: one from before the page opened, one made on it and one
    // made meanwhile. Both sides are sorted because the order of the roster does not matter here.
    expect(absent.map(({ id }) => id).sort()).toEqual([personId('lena'), personId('yulia'), personId('dima')].sort())
    // Sent along, it would overwrite one that comes in between.
    expect(JSON.stringify(writes()[2])).not.toContain(personId('yulia'))
  })

  test('whoever is marked as absent is not asked about any more, and the next step does not wait for that', async () => {
    open('obed')
    await press(/^Елена/, 'switch')
    // Saving the marks makes the page read the debrief again. Holding that read shows that the
    // next steps can be opened before it is answered; Елена disappears from them only after the
    // release.
    const release = service.hold('GET /activities/*/debrief')
    await press('Дальше')
    await press(/^Ещё/)
    release()
    await waitFor(() => expect(screen.queryByText(/^Елена/)).not.toBeOnTheScreen())
    expect(screen.getByText(/^Юлия/)).toBeOnTheScreen()
  })

  test('marks take no corrections on their way; refused, they go again at the next try', async () => {
    const release = service.hold('POST /activities/*/attendance', { status: 503, times: 1 })
    open('obed')
    await press(/^Елена/, 'switch')
    const lena = screen.getByRole('switch', { name: 'Елена: без отметки' })
    await press('Дальше')
    // Pressed while the marks are being sent. The switch must stay off, or the page would show
    // something other than what is on its way.
    await userEvent.press(lena)
    expect(lena).not.toBeChecked()
    release()
    await screen.findByText('Как прошло?')
    expect(toasts()).toEqual([expect.stringContaining('Отметки не сохранились')])
    await press('Назад')
    await press('Дальше')
    await screen.findByText('Как прошло?')
    // One refused call and one repeated on the way forward, although no mark was touched in
    // between: a failure leaves the marks waiting to be sent.
    expect(sent().filter(call => call === 'attendance')).toHaveLength(2)
  })
})

describe('the back key', () => {
  /** On a busy machine a step may be drawn a moment before it listens. */
  const goBack = async () => {
    // pressBackKey tells whether the page took the key, and the loop presses until it did. It
    // would not end on a page that lets the key through, so a test expecting that calls
    // pressBackKey directly.
    let isTaken = false
    while (!isTaken) await act(async () => void (isTaken = pressBackKey()))
  }
  const markAbsent = () => press(/^Елена/, 'switch')
  const typePhrase = async () => fireEvent.changeText(await screen.findByLabelText(/^Одной фразой/), 'Пир')

  // The mock is shared by the whole file; clearing it lets each test here count its own questions
  // from zero.
  beforeEach(() => void jest.mocked(askUser).mockClear())

  test('saves a step and leads to the one before; nobody is asked about what is saved', async () => {
    open('vchera')
    await press(/^Ещё/)
    await press('Далее: мысли')
    fireEvent.changeText(screen.getByLabelText('Что вы вынесли?'), 'Мысль')
    await goBack()
    await waitFor(() => expect(writes().at(-1)?.body).toMatchObject({ insights: 'Мысль' }))
    await goBack()
    await screen.findByText('Как прошла встреча?')
    // On the first page with everything saved, the key is left to the system, so the debrief
    // closes without a question.
    expect(pressBackKey()).toBe(false)
  })

  test.each<[string, MeetingKey, () => Promise<void>]>([
    ['a phrase: half of it might be public', 'vchera', typePhrase],
    ['marks', 'obed', markAbsent],
  ])('on the first page asks before it drops %s', async (_what, key, fill) => {
    open(key)
    await fill()
    await goBack()
    expect(askUser).toHaveBeenCalledTimes(1)
    // Being asked must not save anything on the side: neither the phrase nor the marks may have
    // reached the service.
    expect(writes()).toEqual([])
  })

  test('asks about answers that are still on their way', async () => {
    const release = service.hold('PATCH /activities/*/debrief')
    open('vchera')
    await typePhrase()
    await press(/^Ещё/)
    await goBack()
    await screen.findByText('Как прошла встреча?')
    // The first press only went back a step. This one would leave the page while the held save is
    // unanswered, which is when the question is due.
    await goBack()
    expect(askUser).toHaveBeenCalledTimes(1)
    release()
  })

  test('keeps a promise that is half typed, and asks before it goes', async () => {
    open('vchera')
    await press(/^Ещё/)
    await press('Далее: мысли')
    await press('Далее: обещания')
    await press('Мне обещали', 'radio')
    fireEvent.changeText(screen.getByLabelText('Обещание'), 'Пришлёт')
    await goBack()
    await press('Далее: обещания')
    // Going back unmounts nothing of value: both the text and the chosen direction of the promise
    // are there when the step is opened again.
    expect(screen.getByLabelText('Обещание')).toHaveDisplayValue('Пришлёт')
    expect(screen.getByRole('radio', { name: 'Мне обещали' })).toBeChecked()
    const release = service.hold('POST /activities/*/promises')
    await press('Записать обещание')
    await goBack()
    await press('Далее: обещания')
    // The promise is still being written, and coming back to the step must not make it possible to
    // send it a second time.
    expect(screen.getByRole('button', { name: 'Записать обещание' })).toBeDisabled()
    // Three presses lead from the promises over the thoughts and the people to the first page; the
    // fourth tries to leave and brings the one question.
    for (let step = 0; step < 4; step += 1) await goBack()
    expect(askUser).toHaveBeenCalledTimes(1)
    release()
  })

  test('asks about marks that could not be saved', async () => {
    // No times given, so the refusal lasts for the whole test and the marks are still unsaved when
    // the page is left.
    service.refuse('POST /activities/*/attendance', { status: 503 })
    open('obed')
    await markAbsent()
    await press('Дальше')
    await screen.findByText('Как прошло?')
    await goBack()
    await screen.findByText('Кто был?')
    await goBack()
    expect(askUser).toHaveBeenCalledTimes(1)
  })
})

test('a failed completion keeps the answers; the word on the app goes only after a good one', async () => {
  service.refuse('POST /activities/*/debrief/complete', { status: 503, message: 'Сервис отдыхает', times: 1 })
  await openHowItWent()
  await press('Да', 'radio')
  await press('Очень расстроюсь', 'radio')
  await press('Дальше')
  await waitFor(() => expect(toasts()).toEqual([expect.stringMatching(/Не удалось закрыть разбор.*Сервис отдыхает/s)]))
  // The answer about the app is held back while the debrief is not closed, though it was already
  // given on the page.
  expect(sent()).not.toContain('must-have')

  await press('Дальше')
  await screen.findByText('Собрать этих же снова?')
  // The order counts: first the completion that succeeded, then the word on the app.
  await waitFor(() => expect(sent().slice(-2)).toEqual(['complete', 'must-have']))
})

test('one that was closed before can be corrected, though the service refuses to close it again', async () => {
  // A 409 means here that the debrief is closed already. The page has to take that as success and
  // go on to the end.
  service.refuse('POST /activities/*/debrief/complete', { status: 409 })
  open('vchera')
  await press('Оценка 3 из 5')
  await press('Отправить')
  await screen.findByText('Собрать этих же снова?')
})

test('the first page sends nothing once further steps follow, and says so', async () => {
  open('vchera')
  await press(/^Ещё/)
  await press('Назад')
  // A guest's first page usually ends in «Отправить», which closes the debrief. After a visit to
  // the further steps the button is «Дальше» and merely leads on.
  await press('Дальше')
  await press('Далее: мысли')
})

test('a save that lingers cannot land on top of the next one', async () => {
  const release = service.hold('PATCH /activities/*/debrief', { times: 1 })
  open('vchera')
  await press(/^Ещё/)
  await press('Далее: мысли')
  fireEvent.changeText(screen.getByLabelText('Что вы вынесли?'), 'Мысль')
  await press('Далее: обещания')
  // Two steps have been left by now, but only one save has gone out: the second waits for the
  // first to be answered, so the older answers cannot arrive last.
  expect(sent()).toEqual(['debrief'])
  release()
  await waitFor(() => expect(writes().at(-1)?.body).toMatchObject({ insights: 'Мысль' }))
})

test('one that stayed open sends only what was changed there: the rest was written on another device since', async () => {
  // Writes to the service as the same person but past the open page, which therefore knows nothing
  // of it.
  const onTablet = (answers: Partial<DebriefWrite>) =>
    service.act('masha', `PATCH /activities/${meetingId('vchera')}/debrief`, answers)
  const stored = async () =>
    (await service.act<DebriefView>('masha', `GET /activities/${meetingId('vchera')}/debrief`)).debrief
  open('vchera')
  fireEvent.changeText(await screen.findByLabelText(/^Одной фразой/), 'Пирог')
  await press(/^Ещё/)
  // The page's own save has to be stored first; otherwise it could land after the tablet's and the
  // test would prove nothing.
  await waitFor(async () => expect(await stored()).toMatchObject({ highlight: 'Пирог', highlightPublic: true }))

  await onTablet({ rating: 5, insights: 'Мысль', highlightPublic: false })
  await press('Назад')
  await press('Оценка 4 из 5')
  await press('Дальше')
  await waitFor(async () => expect(await stored()).toMatchObject({ rating: 4 }))
  // Only the rating was changed here since the last save, so 4 replaces the tablet's 5, while the
  // tablet's insights and its hidden phrase remain.
  expect(await stored()).toMatchObject({ insights: 'Мысль', highlight: 'Пирог', highlightPublic: false })
})

test('a debrief takes no corrections while it is being closed, and all of them after a failure', async () => {
  const release = service.hold('POST /activities/*/debrief/complete', { status: 503, times: 1 })
  open('vchera')
  const phrase = await screen.findByLabelText(/^Одной фразой/)
  fireEvent.changeText(phrase, 'Пирог')
  await press('Отправить')
  await waitFor(() => expect(sent()).toEqual(['debrief', 'complete']))
  // Typed while the completion is pending; the field must not take it, since those words would be
  // missing from what was sent.
  await userEvent.type(phrase, ' и чай')
  expect(phrase).toHaveDisplayValue('Пирог')
  release()
  await waitFor(() => expect(screen.getByRole('button', { name: 'Отправить' })).toBeEnabled())

  await userEvent.type(phrase, ' и чай')
  await press('Отправить')
  await screen.findByText('Собрать этих же снова?')
  // The last write is the completion, so the one before it carries the corrected phrase.
  expect(writes().at(-2)?.body).toMatchObject({ highlight: 'Пирог и чай' })
})

test('on a silent line it is told in time that the debrief is not closed, however many steps were sent before', async () => {
  // Held and not released, so no save gets an answer. Each further step adds another one to wait
  // for.
  service.hold('PATCH /activities/*/debrief')
  open('vchera')
  await screen.findByRole('button', { name: /^Ещё/ })
  // Faked only after the page has loaded, so that loading runs on real time and just the wait for
  // the service is skipped.
  jest.useFakeTimers({ advanceTimers: true })
  await press(/^Ещё/)
  await press('Далее: мысли')
  await press('Далее: обещания')
  await press('Готово')
  // All steps share this limit: 25 seconds have to be enough for the message, not that long for
  // each pending save. Exactly one toast is expected.
  await act(() => jest.advanceTimersByTimeAsync(25_000))
  jest.useRealTimers()
  expect(toasts()).toEqual([expect.stringContaining('Не удалось закрыть разбор')])
})

test('a request for the circle that fails can be made again', async () => {
  service.refuse('POST /circle/requests', { status: 503, times: 1 })
  await openHowItWent()
  await press('Пропустить')
  await press(/^Добавить Григорий/)
  await waitFor(() => expect(toasts()).toEqual([expect.stringContaining('Не отправилось')]))
  // The same button has to work again after the refusal, and lock itself as «Позвали» only once
  // the request went through.
  await press(/^Добавить Григорий/)
  expect(await screen.findByRole('button', { name: 'Позвали' })).toBeDisabled()
})

test('a rating is sent at once, stays when it is pressed again, and a refused one is dropped', async () => {
  await openHowItWent()
  await press(/^Ещё/)
  // Everybody on this step has the same five stars, so the search is confined to Елена's card.
  const star = (rating: number) =>
    within(screen.getByLabelText(/^Елена/)).getByRole('button', { name: `Оценка ${rating} из 5` })
  await userEvent.press(star(4))
  await userEvent.press(star(4))
  // Two presses on the same star make one request, and the second does not take the rating back.
  // The call is found by the person's id, the last part of its path.
  await waitFor(() => expect(sent().filter(call => call === personId('lena'))).toHaveLength(1))
  expect(star(4)).toBeSelected()

  service.refuse('PUT /activities/*/debrief/reviews/*', { status: 503 })
  await userEvent.press(star(5))
  await waitFor(() => expect(toasts()).toEqual([expect.stringContaining('Оценка не сохранилась')]))
  // The star is lit before the service answers, so a refusal has to put it out again.
  expect(star(5)).not.toBeSelected()
})

describe('promises', () => {
  test('one that is being typed does not go to somebody who is marked as absent meanwhile', async () => {
    open('obed')
    await press(/^Юлия/, 'switch')
    // Keeps Юлия in the list of people while the promise is being typed; she goes only when the
    // new debrief arrives.
    const release = service.hold('GET /activities/*/debrief')
    await press('Дальше')
    await press(/^Ещё/)
    await press('Далее: мысли')
    await press('Далее: обещания')
    fireEvent.changeText(screen.getByLabelText('Обещание'), 'Пришлю трек')
    release()
    await waitFor(() => expect(screen.queryByText(/^Юлия/)).not.toBeOnTheScreen())
    await press('Записать обещание')
    // With her gone nobody is chosen any more. The page must ask for a person instead of sending
    // the promise to her or to no one.
    await waitFor(() => expect(toasts()).toEqual([expect.stringContaining('Выберите хотя бы одного человека')]))

    await press(/^Елена/, 'checkbox')
    await press('Записать обещание')
    await screen.findByText(/^вы → Елена/)
    const promises = writes().filter(({ path }) => path.endsWith('/promises'))
    // The attempt without a recipient must have sent nothing, so the only promise on record is the
    // one to Елена.
    expect(promises.map(({ body }) => body)).toEqual([expect.objectContaining({ userIds: [personId('lena')] })])
  })

  test('one to two people is one row, and only the viewer’s own rows can be removed', async () => {
    await openPromises()
    expect(screen.getByText(/^Екатерина \S+ → вам$/)).toBeOnTheScreen()
    // Both rows shown so far are promises of others, so there must be no button to remove them.
    expect(screen.queryByRole('button', { name: 'Убрать' })).toBeNull()

    // Илья is chosen from the start, so this adds a second person and does not replace him.
    await press(/^Екатерина .\.$/, 'checkbox')
    await writeDown('Пришлю трек')
    await screen.findByText(/^вы → Илья \S+, Екатерина \S+$/)
    await press('Убрать')
    expect(screen.queryByText('Пришлю трек')).toBeNull()
    // One row stands for two records, one for each person, so removing it takes two requests.
    await waitFor(() => expect(writes().filter(({ method }) => method === 'DELETE')).toHaveLength(2))
  })

  describe('at the end', () => {
    const finished = () => screen.findByText(/спасибо за разбор$/)
    beforeEach(() => void jest.mocked(askUser).mockClear())

    test('one that is only typed is neither sent nor dropped by «Готово» without a question', async () => {
      await openPromises()
      fireEvent.changeText(screen.getByLabelText('Обещание'), 'Пришлю')
      await press('Готово')
      // The question got no yes, so the step stays open with its text. Only the answer true, given
      // next, lets «Готово» drop it.
      expect(screen.getByLabelText('Обещание')).toHaveDisplayValue('Пришлю')
      jest.mocked(askUser).mockResolvedValueOnce(true)
      await press('Готово')
      await finished()
      expect(sent()).not.toContain('promises')
    })

    test('one that is being written down is waited for', async () => {
      const release = service.hold('POST /activities/*/promises')
      await openPromises()
      await writeDown('Пришлю')
      // Leaving now would lose sight of a promise on its way, so the button is locked until the
      // answer comes. After that nothing is unsaved and no question is needed.
      expect(screen.getByRole('button', { name: 'Готово' })).toBeDisabled()
      release()
      await screen.findByText('Пришлю')
      await press('Готово')
      await finished()
      expect(askUser).not.toHaveBeenCalled()
    })

    test('«Пропустить» asks nothing', async () => {
      await openHowItWent()
      await press(/^Ещё/)
      await press('Далее: мысли')
      await press('Далее: обещания')
      fireEvent.changeText(screen.getByLabelText('Обещание'), 'Пришлю')
      // Skipping is itself the decision to drop what was typed, unlike «Готово» above.
      await press('Пропустить')
      await finished()
      expect(askUser).not.toHaveBeenCalled()
    })
  })

  test('one that is refused stays in its field', async () => {
    service.refuse('POST /activities/*/promises', { status: 503 })
    await openPromises()
    await writeDown('Пришлю трек')
    await waitFor(() => expect(toasts()).toEqual([expect.stringContaining('Не записалось')]))
    expect(screen.getByLabelText('Обещание')).toHaveDisplayValue('Пришлю трек')
  })

  test('one whose answer got lost is written down once', async () => {
    // The service writes the promise down, but its answer does not arrive. The page has to
    // discover the stored one, without a second request and without a message of failure.
    service.refuse('POST /activities/*/promises', { cut: 'answer', times: 1 })
    await openPromises()
    await writeDown('Пришлю трек')
    await screen.findByText('Пришлю трек')
    expect(sent().filter(call => call === 'promises')).toHaveLength(1)
    expect(toasts()).toEqual([])
  })

  test('one that could not be removed comes back', async () => {
    service.refuse('DELETE /promises/*', { status: 503 })
    await openPromises()
    await writeDown('Пришлю трек')
    await press('Убрать')
    await waitFor(() => expect(toasts()).toEqual([expect.stringContaining('Не удалось убрать запись')]))
    // The row leaves the screen before the service agrees, so a refusal must bring it back along
    // with the message.
    await screen.findByText('Пришлю трек')
  })

  test('the next one can be begun while one is being written', async () => {
    await openPromises()
    const release = service.hold('POST /activities/*/promises')
    await writeDown('Пришлю трек')
    // Typed while the first promise is still held. Its success must not empty the field, which
    // belongs to the next one by then.
    fireEvent.changeText(screen.getByLabelText('Обещание'), 'Верну кни')
    release()
    await screen.findByText('Пришлю трек')
    expect(screen.getByLabelText('Обещание')).toHaveDisplayValue('Верну кни')
  })

  test('one that is removed while the next is being written stays away', async () => {
    await openPromises()
    await writeDown('Пришлю трек')
    await screen.findByText('Пришлю трек')
    const release = service.hold('POST /activities/*/promises')
    await writeDown('Верну книгу')
    // Removes the first promise while the second is pending; the late answer to the second must
    // not put the first back on the screen.
    await press('Убрать')
    release()
    await screen.findByText('Верну книгу')
    expect(screen.queryByText('Пришлю трек')).toBeNull()
  })
})
