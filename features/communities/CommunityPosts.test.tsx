/*
 * Tests writing, editing and leaving posts in a community, above all when answers come late, get
 * lost or cross with what somebody else does. The test service can hold an answer until a returned
 * function is called, refuse a request, or act as another user behind the screen's back. Most
 * tests follow one path: start something slow, do something else meanwhile, let the slow part
 * finish, then check the field, the list and the requests that were sent. Shared mocks stand in
 * for uploads, dialogs and the photo sheet, and their calls are cleared before each test.
 */
import '@/test/flashList'

import { act, fireEvent, screen, waitFor } from '@testing-library/react-native'
import { Stack } from 'expo-router'
import { Keyboard } from 'react-native'

import { uploadImage } from '@/lib/client/upload'
import { delay } from '@/lib/async/waiting'
import { askUser } from '@/lib/device/dialogs/askUser'
import { HOUR_MS } from '@/lib/durations'
import { setAppState } from '@/test/comings'
import { Blank, openApp } from '@/test/openApp'
import { communityId, postId, useTestService } from '@/test/service'
import { press } from '@/test/steps'

import { CommunityPosts } from './CommunityPosts'
import { CommunityPostScreen } from './CommunityPostScreen'

// Without a factory, the functions of this module and the next return undefined until a test gives
// them an answer. For `askUser` that amounts to a no.
jest.mock('@/lib/client/upload')
jest.mock('@/lib/device/dialogs/askUser')
jest.mock('@/ui/photos/picking/usePhotoSheet', () => ({
  // Opening the sheet picks one photo at once, so pressing the button for adding photos leads
  // straight to the upload.
  usePhotoSheet: ({ onPicked }: { onPicked: (uris: string[]) => void }) => ({
    open: () => onPicked(['file:///a.png']),
  }),
}))
// Views have no place in tests.
jest.mock('@/ui/messages/measureAnchor', () => ({
  // Answers at once, without a position, so that whatever waits for the measuring goes on.
  measureAnchor: (_: unknown, tell: (at: null) => void) => tell(null),
}))

const service = useTestService()
const hideKeyboard = jest.spyOn(Keyboard, 'dismiss')
// Forgets recorded calls, so counts and `not.toHaveBeenCalled` speak of the current test alone.
// Return values that were set are not removed by it.
beforeEach(() => void jest.clearAllMocks())

/**
 * Looks the field up anew at each call, as it may have been replaced or may not be there yet.
 */
const field = () => screen.findByLabelText('Написать в сообщество')

/**
 * Asks for an edit without waiting for it to begin, for the tests in which that is delayed or does
 * not happen. The text may stand on the screen more than once; the first is taken.
 */
async function pressEdit(post: RegExp): Promise<void> {
  fireEvent((await screen.findAllByText(post))[0]!, 'longPress')
  await press('Изменить')
}

/**
 * Waits until the post's text is in the field. Typing before that could be overwritten when the
 * edit begins.
 */
async function edit(post: RegExp): Promise<void> {
  await pressEdit(post)
  await screen.findByDisplayValue(post)
}

test('a new post waits behind the edit of another, also when its sending fails meanwhile', async () => {
  await service.signInAs('masha')
  openApp('/', { index: () => <CommunityPosts id={communityId('nastolki')} /> })
  fireEvent.changeText(await field(), 'Итоги')
  await edit(/^Сыграли/)
  await press('Отменить правку')
  expect(await field()).toHaveDisplayValue('Итоги')

  // Refuses the first sending, but not until `answer` is called, so the failure arrives in the
  // middle of the edit below.
  const answer = service.hold('POST /communities/*/posts', { status: 409, times: 1 })
  await press('Опубликовать')
  await edit(/^Сыграли/)
  fireEvent.changeText(await field(), 'Сыграли!')
  answer()
  await press('Сохранить публикацию')
  // The draft comes back once the edit is saved, although its sending failed while the field
  // belonged to the edit.
  await waitFor(async () => expect(await field()).toHaveDisplayValue('Итоги'))
  const writes = service.requests().filter(({ method }) => method !== 'GET')
  // One POST and then one PATCH: the refused post is not sent again on its own, and the edit is
  // not taken for a new post.
  expect(writes).toMatchObject([{ method: 'POST' }, { method: 'PATCH', body: { text: 'Сыграли!' } }])
})

test('a new post that goes out behind an edit leaves the keyboard to it', async () => {
  await service.signInAs('masha')
  openApp('/', { index: () => <CommunityPosts id={communityId('nastolki')} /> })
  fireEvent.changeText(await field(), 'Итоги')
  const answer = service.hold('POST /communities/*/posts')
  await press('Опубликовать')
  await edit(/^Сыграли/)
  answer()
  // Seeing the post in the list proves that the answer has been dealt with. Without this wait the
  // check below would pass before anything could go wrong.
  await screen.findByText('Итоги')
  expect(hideKeyboard).not.toHaveBeenCalled()
})

test('a new post that goes out late leaves the keyboard to the screen in front by then', async () => {
  await service.signInAs('masha')
  const Posts = () => <CommunityPosts id={communityId('nastolki')} />
  openApp('/', { index: Posts, 'community-post/[id]': Blank }, Stack)
  fireEvent.changeText(await field(), 'Итоги')
  const answer = service.hold('POST /communities/*/posts')
  await press('Опубликовать')
  // Leads to another screen of the stack while the post is still being sent.
  fireEvent.press(screen.getAllByRole('button', { name: 'Прокомментировать' })[0]!)
  answer()
  // The posts are behind the other screen by now, so they can be found only among hidden elements.
  await screen.findByText('Итоги', { includeHiddenElements: true })
  expect(hideKeyboard).not.toHaveBeenCalled()
})

test('a post whose answer got lost is published once, however often its button is pressed', async () => {
  await service.signInAs('masha')
  openApp('/', { index: () => <CommunityPosts id={communityId('nastolki')} /> })
  fireEvent.changeText(await field(), 'Итоги')
  // Cuts off the answer once, so the app cannot know whether its post arrived.
  service.refuse('POST /communities/*/posts', { cut: 'answer', times: 1 })
  await press('Опубликовать')
  await press('Опубликовать')
  // The emptied field shows that the second press ended in success, so the count of POST requests
  // is final.
  await waitFor(async () => expect(await field()).toHaveDisplayValue(''))
  expect(service.requests().filter(({ method }) => method === 'POST')).toHaveLength(1)
})

test('what a writer does shows at once, however long the list takes to load again', async () => {
  await service.signInAs('masha')
  openApp('/', { index: () => <CommunityPosts id={communityId('nastolki')} /> })
  fireEvent.changeText(await field(), 'Итоги')
  // Held from here on and not released, so the texts below cannot come from a new reading of the
  // list.
  service.hold('GET /communities/*/posts')
  await press('Опубликовать')
  await screen.findByText('Итоги')
  await edit(/^Сыграли/)
  fireEvent.changeText(await field(), 'Сыграли!')
  await press('Сохранить публикацию')
  await screen.findByText('Сыграли!')
})

describe('an edit begins', () => {
  // Kept as a literal type, so that the paths built from it below stay as exact as ones written
  // out.
  const turnir = `/community-posts/${postId('turnir')}` as const

  beforeEach(async () => {
    await service.signInAs('masha')
    openApp('/', { index: () => <CommunityPosts id={communityId('nastolki')} /> })
    // The list has to be read before a test changes the post on the service; what it shows is then
    // out of date, which these tests depend on.
    await screen.findAllByText(/^Сыграли/)
  })

  test('with what another writer has saved since the list was read', async () => {
    await service.act('katya', `PATCH ${turnir}`, { text: 'Вничью', photoUrls: [], hidePreview: false })
    // Holding the post's own reading leaves time to see the loading sign before the new text
    // comes.
    const release = service.hold(`GET ${turnir}`)
    await pressEdit(/^Сыграли/)
    await screen.findByLabelText('Загрузка')
    release()
    await screen.findByDisplayValue('Вничью')
    await waitFor(() => expect(screen.queryByLabelText('Загрузка')).not.toBeOnTheScreen())
  })

  test('with what the list has when the post can’t be read', async () => {
    service.refuse(`GET ${turnir}`, { status: 503 })
    // The check is inside `edit`: it waits until the field holds the text known from the list,
    // even though reading the post was refused.
    await edit(/^Сыграли/)
  })

  test('not once the post is gone, which then leaves the list', async () => {
    await service.act('katya', `DELETE ${turnir}`)
    await pressEdit(/^Сыграли/)
    await waitFor(() => expect(screen.queryByText(/^Сыграли/)).not.toBeOnTheScreen())
    // The post has left the list by now, so the attempt is over and the title of an edit would
    // have shown.
    expect(screen.queryByText('Правка публикации')).toBeNull()
  })

  test('where it was asked for last, however late the others are', async () => {
    const release = service.hold(`GET ${turnir}`)
    // Uses `pressEdit`, as the field cannot fill while the reading is held. The second edit then
    // begins and ends its reading first.
    await pressEdit(/^Сыграли/)
    await edit(/^Зачем мы здесь/)
    release()
    // Nothing is expected to happen, so there is nothing to wait for. The pause gives the late
    // answer a chance to do harm before the field is checked.
    await act(() => delay(50))
    expect(await field()).toHaveDisplayValue(/^Зачем мы здесь/)
  })
})

test('an edit leaves alone what another writer has changed meanwhile', async () => {
  const turnir = `/community-posts/${postId('turnir')}` as const
  await service.signInAs('masha')
  openApp('/', { index: () => <CommunityPosts id={communityId('nastolki')} /> })
  await edit(/^Сыграли/)
  fireEvent.changeText(await field(), 'Сыграли!')
  // The other writer saves an empty list of photos after this edit has begun, so the edit started
  // from older data.
  await service.act('katya', `PATCH ${turnir}`, { text: 'Сыграли', photoUrls: [], hidePreview: false })
  await press('Сохранить публикацию')
  await screen.findByText('Сыграли!')
  // Reads the post back from the service: the new text has arrived, and the empty list of photos
  // is still there. An edit may therefore send just what its writer has changed.
  expect(await service.act('masha', `GET ${turnir}`)).toMatchObject({ post: { text: 'Сыграли!', photoUrls: [] } })
})

test('a post that another writer has taken down leaves the list once its edit is refused, and the text stays', async () => {
  await service.signInAs('masha')
  openApp('/', { index: () => <CommunityPosts id={communityId('nastolki')} /> })
  await edit(/^Сыграли/)
  fireEvent.changeText(await field(), 'Играем снова')
  await service.act('katya', `DELETE /community-posts/${postId('turnir')}`)
  await press('Сохранить публикацию')
  await waitFor(() => expect(screen.queryByText(/^Сыграли/)).not.toBeOnTheScreen())
  // The refusal takes away the post but not what was typed, so the writer can still use it.
  expect(await field()).toHaveDisplayValue('Играем снова')
})

test('whoever comes back to the app after a while finds what was published meanwhile', async () => {
  await service.signInAs('masha')
  openApp('/', { index: () => <CommunityPosts id={communityId('nastolki')} /> })
  await screen.findByText(/^Сыграли/)
  const post = { text: 'Доброе утро', photoUrls: [], hidePreview: false }
  await service.act('katya', `POST /communities/${communityId('nastolki')}/posts`, post)
  setAppState('background')
  // The argument is worked out before the mocked value is set, so it starts from the real time.
  // From then on the clock stands two hours ahead, which makes the stay in the background look
  // that long.
  jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 2 * HOUR_MS)
  act(() => setAppState('active'))
  await screen.findByText('Доброе утро')
})

test('an edit that goes out late leaves alone the one begun since', async () => {
  await service.signInAs('masha')
  openApp('/', { index: () => <CommunityPosts id={communityId('nastolki')} /> })
  await edit(/^Сыграли/)
  fireEvent.changeText(await field(), 'Сыграли!')
  // Holds the saving, so that the first edit is cancelled and a second one begun on the same post
  // before the answer comes.
  const release = service.hold('PATCH /community-posts/*')
  await press('Сохранить публикацию')
  await press('Отменить правку')
  await edit(/^Сыграли/)
  fireEvent.changeText(await field(), 'Сыграли вничью')
  release()
  // The list takes over the text saved first, although its edit was cancelled after it had been
  // sent.
  await screen.findByText('Сыграли!')
  // The late success must neither empty the field nor put its own text there, as the field belongs
  // to the second edit.
  expect(await field()).toHaveDisplayValue('Сыграли вничью')
  expect(hideKeyboard).not.toHaveBeenCalled()
})

test('an edit whose photos are on their way is saved, though another was begun and the screen is left', async () => {
  await service.signInAs('masha')
  const Posts = () => <CommunityPosts id={communityId('nastolki')} />
  // Opened one level below the start, so that there is a screen to go back to.
  openApp('/written', { index: Blank, written: Posts })
  await edit(/^Сыграли/)
  let arrive = (_url: string) => {}
  // The upload stays open until `arrive` is called. A promise runs its executor at once, so
  // `arrive` is already the real resolver when the mock is set; the empty function above merely
  // gives the variable a value until then.
  jest.mocked(uploadImage).mockReturnValue(new Promise(resolve => (arrive = resolve)))
  await press('Добавить фото')
  await press('Сохранить публикацию')
  await edit(/^Зачем мы здесь/)
  await press('Назад')
  await waitFor(() => expect(screen).toHavePathname('/'))
  await act(async () => arrive('https://a.ru/a.png'))
  // The PATCH goes out once the photo has arrived, with the field given to another post and the
  // screen already left.
  await waitFor(() => expect(service.requests().map(({ method }) => method)).toContain('PATCH'))
})

test('an edit that is cancelled while its photos are on their way is not saved', async () => {
  await service.signInAs('masha')
  openApp('/', { index: () => <CommunityPosts id={communityId('nastolki')} /> })
  await edit(/^Сыграли/)
  let arrive = (_url: string) => {}
  jest.mocked(uploadImage).mockReturnValue(new Promise(resolve => (arrive = resolve)))
  await press('Добавить фото')
  await press('Сохранить публикацию')
  // Unlike beginning another edit, cancelling this one before its photos have arrived takes back
  // the saving that was asked for.
  await press('Отменить правку')
  await act(async () => arrive('https://a.ru/a.png'))
  // Leaves time for a PATCH that should not come, so that the check below means something.
  await act(() => delay(50))
  expect(service.requests().map(({ method }) => method)).not.toContain('PATCH')
})

test('a post that is given up while its photos are on their way is not published', async () => {
  await service.signInAs('masha')
  const Posts = () => <CommunityPosts id={communityId('nastolki')} />
  openApp('/written', { index: Blank, written: Posts })
  fireEvent.changeText(await field(), 'Итоги')
  let arrive = (_url: string) => {}
  jest.mocked(uploadImage).mockReturnValue(new Promise(resolve => (arrive = resolve)))
  // Answers yes to one question, the one asked on the way out. Agreeing to leave is what gives the
  // post up.
  jest.mocked(askUser).mockResolvedValueOnce(true)
  await press('Добавить фото')
  await press('Опубликовать')
  await press('Назад')
  expect(askUser).toHaveBeenCalledTimes(1)
  await waitFor(() => expect(screen).toHavePathname('/'))
  await act(async () => arrive('https://a.ru/a.png'))
  await act(() => delay(50))
  // The photo arrived after the post was given up, and even then no POST may follow.
  expect(service.requests().filter(({ method }) => method === 'POST')).toEqual([])
})

// Each row gives the word for the test's title, the screen to open and the label of its field, so
// posts and comments are held to the same rule.
test.each([
  ['post', () => <CommunityPosts id={communityId('nastolki')} />, 'Написать в сообщество'],
  ['comment', () => <CommunityPostScreen id={postId('turnir')} />, 'Ответить'],
])('whoever goes back with a %s half written is asked first', async (_name, Screen, label) => {
  await service.signInAs('masha')
  openApp('/written', { index: Blank, written: Screen })
  fireEvent.changeText(await screen.findByLabelText(label), 'Итоги')
  await press('Назад')
  // `askUser` has no answer set here and returns undefined, which does not count as consent, so
  // the screen with the unfinished text stays.
  expect(askUser).toHaveBeenCalledTimes(1)
  expect(screen).toHavePathname('/written')
})
