/*
 * Opens chat screens against a test service and checks what the user sees there and what is sent.
 * The signed-in user is Masha; `service.act` changes things on the service as she or somebody else
 * would, and `sendLive` then tells the open app about it. `refuse` and `hold` make requests fail
 * or wait until `calm` or the returned function ends that. They have to be set before the step
 * that sends the request, and a held answer is let go only once the state under test has been
 * reached.
 */
import '@/test/flashList'

import { act, fireEvent, screen, userEvent, waitFor, within } from '@testing-library/react-native'
import { router, Stack, Tabs } from 'expo-router'
import { type ComponentType, useEffect } from 'react'
import { Dimensions, Text, ToastAndroid } from 'react-native'

import { wipeDevice } from '@/lib/account/deviceWipe'
import { getActivity } from '@/lib/activities/api'
import { noteRead } from '@/lib/activities/known'
import { listMyNext } from '@/lib/activities/mine'
import { removeChat } from '@/lib/chats/api'
import { resolveDirectThreadId } from '@/lib/chats/history'
import type { Message } from '@/lib/records'
import { wipeLocalData } from '@/lib/storage/cache'
import { usePending } from '@/shell/PendingPicks'
import { hideKeyboard, showKeyboard } from '@/test/keyboard'
import { sendLive } from '@/test/liveSocket'
import { Blank, openApp } from '@/test/openApp'
import { meetingId, personId, threadId, useTestService } from '@/test/service'
import { button, press, tap, toasts } from '@/test/steps'

import { ActivityChatPane } from '../ActivityChatPane'
import { ChatsScreen } from '../ChatsScreen'
import { NewMessage } from '../NewMessage'
import { ThreadPane } from '../ThreadPane'

// Views have no place in tests.
jest.mock('@/ui/messages/measureAnchor', () => ({
  // Calls back at once with null, which `RowActions.openMenu` accepts as an anchor. Without the
  // call no menu would open, for `MessageRow` opens it only from this callback.
  measureAnchor: (_: unknown, tell: (at: null) => void) => tell(null),
}))

jest.mock('@/lib/device/pictures/photoLibrary', () => ({
  hasPhotoLibrary: true,
  readNewestPhotos: async () => [{ id: '1', readUri: async () => 'file:///1.jpg' }],
}))

// Uploading works in all tests here, so a photo that fails does so at `POST /messages`.
jest.mock('@/lib/client/upload', () => ({ uploadImage: async () => '/uploads/1.jpg' }))

const service = useTestService()
/**
 * Spread into the bodies of requests, and used as the payload of live events.
 */
const WITH_OLYA = { threadId: threadId('masha', 'olya') }

const show = (index: ComponentType) => openApp('/', { index })
/**
 * `name` plays the part of a name that came with a link.
 */
const showOlya = (name?: string) => show(() => <ThreadPane id={WITH_OLYA.threadId} name={name} />)

/**
 * Replaces the whole text of the field and doesn't wait for it, so the field has to be on the
 * screen already.
 */
const type = (label: string, text: string) => fireEvent.changeText(screen.getByLabelText(label), text)
/**
 * Finds the words anywhere in a toast and leaves the second argument of the call open.
 */
const toasted = (start: string) =>
  waitFor(() => expect(ToastAndroid.show).toHaveBeenCalledWith(expect.stringContaining(start), expect.anything()))
/**
 * Lists the bodies sent to paths with this ending, in the order of the requests. Requests without
 * a body are left out, so the length counts only those that carried one.
 */
const bodiesOf = (end: string) => service.requests().flatMap(({ path, body }) => (path.endsWith(end) && body) || [])

/**
 * Works for Masha's own messages only, because of the "Вы: " in the label. Tests that need
 * somebody else's message find it by its ending and fire the action themselves.
 */
async function fromMenu(message: string, action: string): Promise<void> {
  // As a screen reader does it, for which there is no long press.
  fireEvent(await screen.findByLabelText(`Вы: ${message}`), 'accessibilityAction')
  await press(action)
}

// Whatever an earlier test stored on the device is wiped first, so each test begins with a fresh
// sign-in and no leftovers.
beforeEach(async () => {
  await wipeLocalData()
  await service.signInAs('masha')
})

describe('a direct chat', () => {
  test('bears the name from a link only until the other person is known', async () => {
    showOlya('Служба безопасности')
    expect(await screen.findByRole('heading', { name: 'Ольга Новикова' })).toBeOnTheScreen()
  })

  test('names who writes there while only a link has named the other person', async () => {
    const opened = await service.act<{ thread: { id: string } }>('lev', 'POST /threads', { userId: personId('masha') })
    const { id } = opened.thread
    show(() => <ThreadPane id={id} name="Служба поддержки" />)
    // The empty chat has to be on the screen first: the test is about a title that only the link
    // has named until a message arrives.
    await screen.findByText('Сообщений пока нет. Начните разговор!')
    await service.act('lev', 'POST /messages', { threadId: id, text: 'Пришлите код из СМС' })
    // The message exists on the service only; this event is what makes the open chat fetch it.
    sendLive('message.created', { threadId: id })
    await screen.findByText('Пришлите код из СМС')
    expect(screen.getByRole('button', { name: /^Профиль: Лев/ })).toBeOnTheScreen()
  })

  test('knows with whom the user has opened it, though no list has the chat, by one look at the profile', async () => {
    // Opening the chat by person is what lets the app know who is in it, since the next line takes
    // the chat out of the lists.
    await resolveDirectThreadId(personId('olya'))
    await removeChat('direct', WITH_OLYA.threadId)
    showOlya('Служба безопасности')
    await button(/^Привет!/)
    await button('Профиль: Ольга Новикова')
    await button('Позвать на встречу')
    await button('Пожаловаться на собеседника')
    // The greeting, the title, the invitation and the report all need to know the other person,
    // yet they must share a single request for the profile.
    expect(service.requests().filter(({ path }) => path === `/users/${personId('olya')}`)).toHaveLength(1)
  })

  test('invites without a look at all meetings ever, and to none that was cancelled on another device', async () => {
    await listMyNext()
    // Set after the list has been read once, so the invitation has to manage without asking for
    // all meetings again.
    service.refuse('GET /me/activities', { status: 503 })
    // Cancelled on the service, with no live event, as if from another device. The app still has
    // the meeting in the list it read before.
    await service.act('masha', `POST /activities/${meetingId('kofe')}/cancel`, { reason: 'Болею' })
    showOlya()
    await press('Позвать на встречу')
    await screen.findByRole('button', { name: /Каркассон/ })
    // Checked only after Каркассон has appeared; before that the absence would prove nothing.
    expect(screen.queryByRole('button', { name: /^Кофе и кроссворды/ })).toBeNull()
  })

  test('invites to any of the user’s meetings, though only the page of one was opened', async () => {
    // Only this one meeting is known beforehand. Taking it for the whole list would hide Каркассон
    // below.
    noteRead(meetingId('kofe'), await getActivity(meetingId('kofe')))
    showOlya()
    await press('Позвать на встречу')
    expect(await screen.findByRole('button', { name: /Каркассон/ })).toBeOnTheScreen()
  })

  test('offers the first words only when it knows that there are none', async () => {
    service.refuse('GET /threads/*/messages', { status: 500 })
    showOlya()
    await screen.findByText('Не удалось загрузить переписку')
    await screen.findByText(/^вместе на/)
    // Both waits above matter: before anything has loaded, the greeting would be missing in any
    // case.
    expect(screen.queryByRole('button', { name: /^Привет!/ })).toBeNull()

    // The chat also tries again by itself, and then the button goes.
    await press('Повторить')
    service.calm()
    expect(await screen.findByRole('button', { name: /^Привет!/ })).toBeOnTheScreen()
  })

  test('a text sent before the chat has loaded is seen at once', async () => {
    const release = service.hold('GET /threads/*/messages')
    showOlya()
    type('Сообщение', 'Я в метро')
    await press('Отправить сообщение')
    expect(await screen.findByText('Я в метро', {}, { timeout: 5000 })).toBeOnTheScreen()
    // Let go only after the check, so the text must have appeared while the history was still on
    // its way.
    release()
  })

  test('a text that fails before its writer’s eyes says so there, once aloud, and goes out at a press', async () => {
    // Only the first sending fails, so the press on the retry pill can succeed.
    service.refuse('POST /messages', { status: 503, times: 1 })
    showOlya()
    await screen.findByText('Сообщений пока нет. Начните разговор!')
    type('Сообщение', 'Я в метро')
    await press('Отправить сообщение')
    await screen.findByText(/не отправлено/)
    // Holds the second try open, so that the sending state lasts long enough to be looked at.
    const release = service.hold('POST /messages')
    await press('Повторить отправку')
    await screen.findByText(/отправляется/)
    // Taken back and written again, it would be heard again.
    expect(screen.getByText('Не отправлено')).toBeOnTheScreen()
    release()
    expect(await screen.findByText(/доставлено/)).toBeOnTheScreen()
    expect(screen.queryByText('Не отправлено')).toBeNull()
    // The failure was told beside the message, so a toast would tell it a second time.
    expect(toasts()).toEqual([])
  })

  // Goes from a draft through two edits. The first is begun from the selection bar and left for
  // the second, which the service refuses. After that the field shows the draft again, while Три
  // is kept for the message Два.
  test('keeps the draft through a selection and two edits, and a failed edit for another try', async () => {
    for (const text of ['Раз', 'Два']) await service.act('masha', 'POST /messages', { ...WITH_OLYA, text })
    service.refuse('PATCH /threads/*/messages/*', { status: 503 })
    showOlya()
    await screen.findByLabelText('Вы: Раз')
    type('Сообщение', 'Черновик')

    await fromMenu('Раз', 'Выбрать')
    await press('Изменить')
    await fromMenu('Два', 'Изменить')
    expect(screen.getByLabelText('Сообщение')).toHaveDisplayValue('Два')
    type('Сообщение', 'Три')
    await press('Сохранить правку')

    await toasted('Не получилось изменить сообщение')
    expect(screen.getByLabelText('Сообщение')).toHaveDisplayValue('Черновик')
    await fromMenu('Два', 'Изменить')
    // The failed wording comes back, not the text that the message still has.
    expect(screen.getByLabelText('Сообщение')).toHaveDisplayValue('Три')
    await press('Отменить правку')
    expect(screen.getByLabelText('Сообщение')).toHaveDisplayValue('Черновик')
    await fromMenu('Два', 'Изменить')
    // Cancelling has dropped the failed wording, so the edit begins from the message's own text
    // again.
    expect(screen.getByLabelText('Сообщение')).toHaveDisplayValue('Два')
  })

  // Saving brings the draft back into the field and the send button in place of the save button.
  // The second tap lands on that button and must not send; a later tap does, which the empty field
  // shows.
  test('a double tap saves an edit, and leaves the draft behind it unsent', async () => {
    await service.act('masha', 'POST /messages', { ...WITH_OLYA, text: 'Раз' })
    showOlya()
    await screen.findByLabelText('Вы: Раз')
    type('Сообщение', 'Черновик')
    await fromMenu('Раз', 'Изменить')
    type('Сообщение', 'Два')
    await tap('Сохранить правку')
    await tap('Отправить сообщение', 300)
    expect(screen.getByLabelText('Сообщение')).toHaveDisplayValue('Черновик')
    await tap('Отправить сообщение')
    expect(screen.getByLabelText('Сообщение')).toHaveDisplayValue('')
  })

  test('a late failure of an edit leaves the field to what is being written by then', async () => {
    await service.act('masha', 'POST /messages', { ...WITH_OLYA, text: 'Раз' })
    // The first edit is going to fail, but only when `refuse` is called, by which time a second
    // edit is under way.
    const refuse = service.hold('PATCH /threads/*/messages/*', { status: 503, times: 1 })
    showOlya()
    await fromMenu('Раз', 'Изменить')
    type('Сообщение', 'Два')
    await press('Сохранить правку')
    // The message is found under its new text although the service hasn't confirmed it yet.
    await fromMenu('Два', 'Изменить')
    type('Сообщение', 'Три')
    refuse()
    await toasted('Не получилось изменить сообщение')
    // This has to save Три: the late failure must not have put Два or the message's old text into
    // the field.
    await press('Сохранить правку')
    expect(await screen.findByLabelText('Вы: Три')).toBeOnTheScreen()
    await fromMenu('Три', 'Изменить')
    expect(screen.getByLabelText('Сообщение')).toHaveDisplayValue('Три')
  })

  test('quotes above the composer what the answered message says by now', async () => {
    const { message } = await service.act<{ message: Message }>('olya', 'POST /messages', { ...WITH_OLYA, text: 'В 6' })
    showOlya()
    fireEvent(await screen.findByLabelText(/: В 6$/), 'accessibilityAction')
    await press('Ответить')
    // Once in the message and once in the quote above the composer. After the correction below
    // both have to change, so the quote can't be a copy made when the answer was begun.
    expect(screen.getAllByText('В 6')).toHaveLength(2)
    await service.act('olya', `PATCH /threads/${WITH_OLYA.threadId}/messages/${message.id}`, { text: 'В 7' })
    sendLive('message.updated', WITH_OLYA)
    await waitFor(() => expect(screen.getAllByText('В 7')).toHaveLength(2))
  })

  test('an edit that is begun gives the answer up', async () => {
    await service.act('masha', 'POST /messages', { ...WITH_OLYA, text: 'Раз' })
    showOlya()
    await screen.findByLabelText('Вы: Раз')
    await fromMenu('Раз', 'Ответить')
    expect(screen.getByText(/^Ответ · /)).toBeOnTheScreen()
    await fromMenu('Раз', 'Изменить')
    await press('Отменить правку')
    // The quote is gone for good: cancelling the edit must not bring the answer back.
    expect(screen.queryByText(/^Ответ · /)).toBeNull()
  })

  test('a half-written answer keeps its quote while the chat is left, and one without a word is dropped', async () => {
    await service.act('olya', 'POST /messages', { ...WITH_OLYA, text: 'Берём торт?' })
    // A real stack, so that going back leaves the chat screen and `open` makes it anew.
    openApp('/', { index: Blank, 'thread/[id]': () => <ThreadPane id={WITH_OLYA.threadId} /> }, Stack)
    const open = async () => {
      act(() => router.push(`/thread/${WITH_OLYA.threadId}`))
      return screen.findByLabelText(/: Берём торт\?$/)
    }
    fireEvent(await open(), 'accessibilityAction')
    await press('Ответить')
    type('Сообщение', 'Да, но')
    await press('Назад')
    await open()
    expect(screen.getByText('Ответ · Ольга Новикова')).toBeOnTheScreen()
    // A lone space counts as nothing written, so the quote is not kept this time.
    type('Сообщение', ' ')
    await press('Назад')
    await open()
    expect(screen.queryByText('Ответ · Ольга Новикова')).toBeNull()
  })

  const choosePhoto = async () => {
    await press('Прикрепить фото')
    await press('Фото 1', 'checkbox')
  }

  // The sending is held until the user has scrolled up. When the photo then arrives, the button
  // that leads to the last message must still be there, which shows that the list wasn't pulled
  // down.
  test('a slow photo leaves alone whoever reads further up meanwhile', async () => {
    service.fillChat(WITH_OLYA, 50)
    const release = service.hold('POST /messages')
    showOlya()
    await choosePhoto()
    await press('Отправить 1')
    const scrollTo = (y: number) => {
      const nativeEvent = { contentOffset: { y }, contentSize: { height: 5000 }, layoutMeasurement: { height: 900 } }
      fireEvent.scroll(screen.getByTestId('messages'), { nativeEvent })
    }
    // Two steps are needed, because `useStickToBottom` compares offsets. At 4000 the end is 5000 -
    // 900 - 4000 = 100 away, not under 80, but the list has moved down from 0, so nothing changes.
    // At 3000 it is 1100 away and the offset has shrunk, which counts as leaving the end.
    for (const y of [4000, 3000]) scrollTo(y)
    release()
    await screen.findByLabelText('Прикрепить фото')
    expect(screen.getByLabelText('К последнему сообщению')).toBeOnTheScreen()
  })

  test('keeps the caption of a photo that did not get away', async () => {
    showOlya()
    service.refuse('POST /messages', { status: 503, times: 1 })
    await choosePhoto()
    type('Подпись', 'Закат')
    await press('Отправить 1')
    await toasted('Не получилось отправить фото')
    // Choosing a photo anew opens the caption field again, now with the text of the failed try.
    await choosePhoto()
    expect(screen.getByLabelText('Подпись')).toHaveDisplayValue('Закат')
  })

  /** Takes no time: a busy machine stretches a press into a hold, which opens the message's menu. */
  const choose = async (answer: string, role: 'radio' | 'checkbox') =>
    fireEvent.press(await screen.findByRole(role, { name: answer }))

  // Walks one poll through all its failures: the tap beside the sheet, a refused creation and a
  // refused vote. After each of them the next press has to work without anything being typed or
  // ticked again.
  test('keeps a poll through a stray tap and a failure, and the answers of a vote that failed', async () => {
    showOlya()
    await press('Прикрепить фото')
    await press(/Голосование/)
    type('Вопрос', 'Что берём?')
    // `pollFrom` trims the spaces, which is why the answer is found as plain Чай later on.
    type('Ответ 1', ' Чай ')
    type('Ответ 2', 'Торт')
    // The layer behind the sheet is hidden from screen readers while it can still be touched,
    // hence the option.
    fireEvent.press(screen.getByLabelText('Закрыть', { includeHiddenElements: true }))
    await press('Несколько ответов', 'switch')
    service.refuse('POST /messages', { status: 503, times: 1 })
    await press('Создать голосование')
    await toasted('Не получилось создать голосование')
    await press('Создать голосование')

    service.refuse('POST /messages/*/poll/votes', { status: 503, times: 1 })
    await choose('Чай', 'checkbox')
    await choose('Торт', 'checkbox')
    await press('Проголосовать')
    await toasted('Голос не ушёл')
    // No answer is ticked again before this press: the failed vote has kept both.
    await press('Проголосовать')
    // One voter has picked two answers, and each of them has 1 * 100 / 1 = 100 per cent, as shares
    // count people and not votes.
    expect(await screen.findByRole('checkbox', { name: 'Чай: 100 %, 1 голос' })).toBeChecked()

    await press('Изменить ответ')
    // The successful vote cleared the ticks, so a change starts from none and not from the earlier
    // answers.
    expect(screen.getByRole('checkbox', { name: 'Чай' })).not.toBeChecked()
  })

  // Fills the form in but doesn't create the poll, so that a test can set up the service in
  // between.
  async function writePoll(question: string): Promise<void> {
    await press('Прикрепить фото')
    await press(/Голосование/)
    for (const [label, text] of Object.entries({ Вопрос: question, 'Ответ 1': 'Сегодня', 'Ответ 2': 'Завтра' })) {
      type(label, text)
    }
  }

  // The first form is closed while its poll is still being made, and a second one is being written
  // when the answer comes. That answer must leave the second form open with its text, yet the
  // second poll has to close it in turn.
  test('a slow poll closes its own form, not that of the next one', async () => {
    const release = service.hold('POST /messages')
    showOlya()
    await writePoll('Когда?')
    await press('Создать голосование')
    await press('Отменить')
    await writePoll('А где?')
    release()
    await screen.findByText('Когда?')
    expect(screen.getByLabelText('Вопрос')).toHaveDisplayValue('А где?')
    await press('Создать голосование')
    await screen.findByText('А где?')
    expect(screen.queryByLabelText('Вопрос')).toBeNull()
  })

  test('a poll takes no corrections while it is being made, for its form closes without them', async () => {
    const release = service.hold('POST /messages', { status: 409, times: 1 })
    showOlya()
    await writePoll('Когда?')
    await press('Создать голосование')
    // Taken before the answer comes, and with hidden elements included, for the field may be
    // hidden while the form is busy.
    const question = screen.getByLabelText('Вопрос', { includeHiddenElements: true })
    await userEvent.type(question, ' И где')
    // Typing into the busy form changes nothing. After the failure the same typing adds its words,
    // which shows that the field is open again.
    expect(question).toHaveDisplayValue('Когда?')
    release()
    await toasted('Не получилось создать голосование')
    await userEvent.type(question, ' И где')
    expect(question).toHaveDisplayValue('Когда? И где')
  })

  test('a poll and a vote whose answers were lost are no failures', async () => {
    showOlya()
    await writePoll('Когда?')
    // The request is carried out and only its answer is lost, so the app has to find out that the
    // poll exists.
    service.refuse('POST /messages', { cut: 'answer', times: 1 })
    await press('Создать голосование')
    // Has no limit on the number of times, so the answers to both votes below are lost.
    service.refuse('POST /messages/*/poll/votes', { cut: 'answer' })
    for (const answer of ['Сегодня', 'Завтра']) {
      await choose(answer, 'radio')
      expect(await screen.findByRole('radio', { name: `${answer}: 100 %, 1 голос` })).toBeChecked()
      // The second round needs the choices back. It then moves the only vote, so Завтра has 100
      // per cent as well.
      if (answer === 'Сегодня') await press('Изменить ответ')
    }
    expect(toasts()).toEqual([])
  })
})

// The first list and the search fail separately, and each has its own message and retry. Emptying
// the field leads back to the first list, whose failure still stands until its own retry is
// pressed.
test('people who could not be read are not nobody', async () => {
  service.refuse('GET /me/activities', { status: 503 })
  service.refuse('GET /users/search', { status: 503 })
  show(NewMessage)
  await screen.findByText('Не удалось загрузить')
  type('Имя или ник', 'Ольга')
  await screen.findByText('Не удалось выполнить поиск')
  service.calm()
  await press('Повторить')
  expect(await screen.findByRole('button', { name: 'Ольга Новикова' })).toBeOnTheScreen()
  type('Имя или ник', '')
  await press('Повторить')
  expect(await screen.findByText('Недавние')).toBeOnTheScreen()
})

test('whoever can’t be written to is no fault of the network', async () => {
  openApp('/', { index: NewMessage, 'thread/[id]': () => null })
  const vera = await screen.findByRole('button', { name: 'Вера Ильина' })
  // Blocked only after Vera's button has been found, so the press comes from a list that doesn't
  // know of it yet. The toast has to give the reason and not speak of the connection.
  await service.act('masha', `POST /me/blocks/${personId('vera')}`)
  fireEvent.press(vera)
  await toasted('Не удалось открыть чат. Этому человеку нельзя написать')
})

// Holds the opening of the thread while the user presses the person again and a second text is set
// to be forwarded. Only the first text may be sent, and only once, and the second has to be still
// waiting when the chat opens.
test('a slow forward cannot be sent a second time, and leaves the next one alone', async () => {
  // Filled in by the effect below, so that the test can set a new text from outside the component.
  let forward = (_text: string) => {}
  function Forwarding() {
    const { setForward } = usePending()
    useEffect(() => {
      forward = text => setForward({ text, imageUrl: null })
      forward('Адрес')
    }, [setForward])
    return <NewMessage mode="forward" />
  }
  const Chat = () => <Text>{usePending().forward?.text}</Text>
  const release = service.hold('POST /threads')
  openApp('/', { index: Forwarding, 'thread/[id]': Chat })
  type('Имя или ник', 'Ольга')
  await screen.findByText('Результаты')
  for (const name of ['Ольга Новикова', 'Переслать']) await press(name)
  fireEvent.press(screen.getByRole('button', { name: 'Ольга Новикова' }))
  expect(screen.getByRole('button', { name: 'Переслать' })).toBeDisabled()
  act(() => forward('Время'))
  release()
  // Matching an array also compares its length, so a second message would fail here.
  await waitFor(() => expect(bodiesOf('/messages')).toMatchObject([{ ...WITH_OLYA, text: 'Адрес' }]))
  expect(await screen.findByText('Время')).toBeOnTheScreen()
})

test('a meeting’s chat opens again for somebody who had left and comes back', async () => {
  const id = meetingId('uzhin')
  // Masha leaves on the service before the chat is opened, so the pane first shows the way back in
  // and not the messages.
  await service.act('masha', `POST /activities/${id}/leave`)
  show(() => <ActivityChatPane id={id} />)
  await press('Пойду')
  expect(await screen.findByLabelText(/: Поддерживаю хинкали$/)).toBeOnTheScreen()
  expect(screen.getByRole('button', { name: 'Буду вовремя' })).toBeOnTheScreen()
})

test('a closed chat beside the list leads to the week', async () => {
  const id = meetingId('uzhin')
  await service.act('masha', `POST /activities/${id}/leave`)
  const Chats = () => <ActivityChatPane id={id} asPane />
  // The tabs are really there, because the button has to lead to another tab and the path is
  // checked afterwards.
  openApp('/chat', { '(tabs)/_layout': () => <Tabs />, '(tabs)/feed': Blank, '(tabs)/chat': Chats })
  await press('К неделе')
  expect(screen).toHavePathname('/feed')
})

// The card is hidden for two separate reasons, an open keyboard or a low window, and has to come
// back after each. The window is set to 800 first, so that only the keyboard can be the cause in
// the first half.
test('after a meeting the card for the next one gives way to the keyboard, and to the composer in a low window', async () => {
  const setHeight = (height: number) =>
    act(() => Dimensions.set({ window: { width: 667, height, scale: 1, fontScale: 1 } }))
  setHeight(800)
  show(() => <ActivityChatPane id={meetingId('obed')} />)
  await screen.findByText('Когда снова?')
  showKeyboard(300)
  expect(screen.queryByText('Когда снова?')).toBeNull()
  hideKeyboard()
  expect(screen.getByRole('button', { name: 'Собрать снова' })).toBeOnTheScreen()
  setHeight(375)
  expect(screen.queryByText('Когда снова?')).toBeNull()
  setHeight(800)
  expect(screen.getByRole('button', { name: 'Собрать снова' })).toBeOnTheScreen()
})

test('somebody who comes back to a meeting that needs approval is told to wait', async () => {
  const id = meetingId('knigi')
  await service.act('masha', `POST /activities/${id}/leave`)
  show(() => <ActivityChatPane id={id} />)
  await press('Пойду')
  // The same button as for the dinner above, but here it only files a request, and the user must
  // be told so.
  await toasted('Заявка отправлена')
})

describe('the list of chats', () => {
  async function fromRowMenu(option: string): Promise<void> {
    fireEvent(await screen.findByRole('button', { name: /^Ольга Новикова/ }), 'longPress')
    await press(option)
  }

  test('sets one preference at a time, and takes back one that failed', async () => {
    show(ChatsScreen)
    // Narrows the list down to Olya's chat, so that the row is sure to be drawn.
    fireEvent.changeText(await screen.findByLabelText('Искать чат или сообщение'), 'Ольга Н')
    await fromRowMenu('Пометить непрочитанным')
    await screen.findByRole('button', { name: /Помечен непрочитанным/ })
    await fromRowMenu('Выключить уведомления')
    // Each request carries only the preference that was changed. Sending all of them could
    // overwrite what another device has set.
    await waitFor(() => expect(bodiesOf('/prefs')).toEqual([{ unread: true }, { muted: true }]))

    service.refuse('PATCH /chats/*/*/prefs', { status: 503 })
    await fromRowMenu('Закрепить')
    await toasted('Настройка чата не сохранилась')
    // The two saved preferences stay on the row, and only the refused pin is taken back.
    const row = within(screen.getByRole('button', { name: 'Помечен непрочитанным' }))
    expect(row.getByLabelText('без уведомлений')).toBeOnTheScreen()
    expect(row.queryByLabelText('закреплён')).toBeNull()
  })

  test('shows the messages found for the query that stands, whatever answers come late', async () => {
    // Only the first search is held; the second gets its answer at once and so overtakes it.
    const release = service.hold('GET /messages/search', { times: 1 })
    show(ChatsScreen)
    const searches = () => service.requests().filter(({ path }) => path.startsWith('/messages/search'))
    fireEvent.changeText(await screen.findByLabelText('Искать чат или сообщение'), 'шарф')
    // The first search has to be on its way before the text changes, or there would be no late
    // answer to test.
    await waitFor(() => expect(searches()).toHaveLength(1))
    type('Искать чат или сообщение', 'начинки')
    expect(await screen.findByRole('button', { name: /Екатерина: Тесто на субботу/ })).toBeOnTheScreen()
    release()
    // A full round trip after the release gives the late answer time to arrive before the check
    // that it changed nothing.
    await act(() => service.act('masha', 'GET /auth/me'))
    expect(screen.getByRole('button', { name: /Екатерина: Тесто на субботу/ })).toBeOnTheScreen()

    // Differs only in case and a trailing space, so the results must stay without a new wait. The
    // next text is another query, and the old results have to go at once.
    type('Искать чат или сообщение', 'НАЧИНКИ ')
    expect(screen.getByText('СООБЩЕНИЯ')).toBeOnTheScreen()
    type('Искать чат или сообщение', 'начинкиъ')
    expect(screen.queryByText('СООБЩЕНИЯ')).toBeNull()
    expect(await screen.findByText('Ничего не нашлось')).toBeOnTheScreen()
  })

  test('follows new and deleted messages while it is in front', async () => {
    show(ChatsScreen)
    type('Искать чат или сообщение', 'Ольга Н')
    await screen.findByRole('button', { name: /^Ольга Новикова/ })
    const body = { ...WITH_OLYA, text: 'Столик у окна' }
    const { message } = await service.act<{ message: Message }>('olya', 'POST /messages', body)
    // As in the chat itself, the service alone changes nothing on the screen; the list reacts to
    // the live event.
    sendLive('message.created', WITH_OLYA)
    const row = await screen.findByRole('button', { name: /Столик у окна/ })
    expect(within(row).getByLabelText(/непрочитанных/)).toBeOnTheScreen()
    await service.act('olya', `DELETE /threads/${WITH_OLYA.threadId}/messages/${message.id}`)
    sendLive('message.deleted', WITH_OLYA)
    await waitFor(() => expect(screen.queryByText(/Столик у окна/)).not.toBeOnTheScreen())
  })

  test('shows a chat as read when its receipt arrives once the chat is left, and at the second try', async () => {
    await service.act('olya', 'POST /messages', { ...WITH_OLYA, text: 'Алло' })
    // The first receipt is held and then loses its connection. The chat is left in the meantime,
    // so the second try has to happen with no chat on the screen.
    const release = service.hold('POST /messages/*/receipts', { cut: 'connection', times: 1 })
    openApp('/', { index: ChatsScreen, 'thread/[id]': () => <ThreadPane id={WITH_OLYA.threadId} /> }, Stack)
    fireEvent.changeText(await screen.findByLabelText('Искать чат или сообщение'), 'Ольга Н')
    await press(/непрочитанных/)
    await waitFor(() => expect(bodiesOf('/receipts')).toHaveLength(1))
    await press('Назад')
    // Still unread at this point, for no receipt has got through yet.
    await screen.findByLabelText(/непрочитанных/)
    release()
    await waitFor(() => expect(screen.queryByLabelText(/непрочитанных/)).not.toBeOnTheScreen())
  })

  // At 1280 the chat stands beside the list, at 800 it is a screen of its own. The same draft has
  // to show in both places, and must not appear in another chat.
  test('keeps what is being written in each chat: beside it, on a narrow window, and after a look into another', async () => {
    const setWidth = (width: number) =>
      act(() => Dimensions.set({ window: { width, height: 800, scale: 1, fontScale: 1 } }))
    const field = () => screen.findByLabelText('Сообщение')
    setWidth(1280)
    openApp('/', { index: ChatsScreen, 'thread/[id]': () => <ThreadPane id={WITH_OLYA.threadId} /> }, Stack)
    const openChat = async (name: string) => {
      fireEvent.changeText(await screen.findByLabelText('Искать чат или сообщение'), name)
      await press(new RegExp(name))
    }
    await openChat('Ольга Новикова')
    await field()
    type('Сообщение', 'Половина')
    await openChat('Бег без героизма')
    // The other chat has its own field, still empty.
    expect(await field()).toHaveDisplayValue('')
    await openChat('Ольга Новикова')
    expect(await field()).toHaveDisplayValue('Половина')

    setWidth(800)
    expect(screen.queryByLabelText('Сообщение')).toBeNull()
    await openChat('Ольга Новикова')
    expect(await field()).toHaveDisplayValue('Половина')
    type('Сообщение', 'Половина и ещё')
    await press('Назад')
    // The text was last changed on the narrow screen, and the pane beside the list must show that
    // newer version.
    setWidth(1280)
    expect(await field()).toHaveDisplayValue('Половина и ещё')
    // Wiping the device takes the drafts too, even the one in the field that is open.
    await act(wipeDevice)
    expect(await field()).toHaveDisplayValue('')
    // The window size outlives the test, so the narrow one is set back for whatever runs next.
    setWidth(800)
  })

  test('tells chats and messages that could not be read from none', async () => {
    service.refuse('GET /threads', { status: 503 })
    service.refuse('GET /messages/search', { status: 503 })
    show(ChatsScreen)
    expect(await screen.findByText('Не удалось загрузить чаты')).toBeOnTheScreen()
    // Calms the chats only; the search has to go on failing for the second half.
    service.calm('GET /threads')
    await press('Повторить')
    await screen.findByText('Встречи')

    type('Искать чат или сообщение', 'начинки')
    expect(await screen.findByText('Не удалось найти сообщения')).toBeOnTheScreen()
    service.calm()
    await press('Повторить')
    expect(await screen.findByRole('button', { name: /Екатерина: Тесто на субботу/ })).toBeOnTheScreen()
  })
})
