/*
 * Drives the community screens through the test service: the list, the page, the members, the
 * editor, the posts and a discussion. A test opens one screen, breaks or holds chosen calls, acts
 * as the user or as somebody else, and then checks both the screen and the log of requests.
 * Refusals and holds have to be set before the step whose call they are meant for. The device
 * parts, such as dialogs, the gallery and uploads, are replaced by mocks that answer at once or
 * when the test says so.
 */
import '@/test/flashList'
import { phone } from '@/test/phoneLocation'

import { act, fireEvent, screen, userEvent, waitFor } from '@testing-library/react-native'
import { router, Stack } from 'expo-router'
import type { ComponentType } from 'react'
import { ToastAndroid } from 'react-native'

import * as postCalls from '@/lib/communities/posts'
import { Communities } from '@/features/communities/Communities'
import { CommunityEditor } from '@/features/communities/CommunityEditor'
import { CommunityMembers } from '@/features/communities/CommunityMembers'
import { CommunityPane } from '@/features/communities/CommunityPane'
import { CommunityPosts } from '@/features/communities/CommunityPosts'
import { CommunityPostScreen } from '@/features/communities/CommunityPostScreen'
import { InterestPane } from '@/features/places/InterestPane'
import { api } from '@/lib/client/api'
import { noteGap } from '@/lib/client/changes'
import { uploadImage } from '@/lib/client/upload'
import { delay } from '@/lib/async/waiting'
import type { Community, Page } from '@/lib/records'
import { setAppState } from '@/test/comings'
import { heldCalls } from '@/test/heldCalls'
import { Blank, openApp } from '@/test/openApp'
import { communityId, personId, postId, useTestService } from '@/test/service'
import { goToSteps, press } from '@/test/steps'

// Has no result of its own: a test that adds a photo calls holdUploads first, which supplies one.
jest.mock('@/lib/client/upload', () => ({ uploadImage: jest.fn() }))
// Each question is answered with yes, so leaving or deleting goes straight on to its request.
jest.mock('@/lib/device/dialogs/askUser', () => ({ askUser: async () => true }))
jest.mock('@/ui/photos/picking/pickFromGallery', () => ({ pickFromGallery: async () => ['file:///photo.jpg'] }))
// Opening the sheet hands over one picked photo in the same call, so pressing the button is enough
// to start an upload.
jest.mock('@/ui/photos/picking/usePhotoSheet', () => ({
  usePhotoSheet: ({ onPicked }: { onPicked: (uris: string[]) => void }) => ({
    open: () => onPicked(['file:///photo.jpg']),
  }),
}))
// Views have no place in tests.
jest.mock('@/ui/messages/measureAnchor', () => ({
  measureAnchor: (_: unknown, tell: (at: null) => void) => tell(null),
}))

const service = useTestService()
const GAMES = communityId('nastolki')
const PHOTO = 'https://photos.example/new.jpg'
const NOT_FOUND = 'Сообщество не найдено или его удалили.'

/**
 * The two blank routes give navigation somewhere to land, while the screen under test sits at the
 * root of a stack.
 */
const show = (index: ComponentType) => openApp('/', { index, away: Blank, 'community/[id]': Blank }, Stack)
const type = async (label: string, text: string) => fireEvent.changeText(await screen.findByLabelText(label), text)
/**
 * Passes if one of the recorded toasts contains the text, not necessarily the last one. Tests that
 * expect no toast clear the mock first.
 */
const toasted = (text: string) =>
  waitFor(() => expect(ToastAndroid.show).toHaveBeenCalledWith(expect.stringContaining(text), expect.anything()))
/**
 * The prefix is cut short to match /communities as well as /community-posts and
 * /community-comments. Calls made through service.act are logged too, so a test counts the writes
 * of other people along with those of the app.
 */
const writes = () => service.requests().filter(({ method, path }) => method !== 'GET' && path.startsWith('/communit'))

async function fromMenu(held: string | RegExp, action: string): Promise<void> {
  fireEvent((await screen.findAllByText(held))[0]!, 'longPress')
  await press(action)
}

/**
 * The screen stays mounted under the pushed one and merely loses and regains focus, which is what
 * sets off its reload.
 */
function leaveAndReturn(): void {
  act(() => router.push('/away' as never))
  act(() => router.back())
}

/** Uploads wait for the test. */
function holdUploads() {
  // Held calls are settled by their number, from 0 in the order they were made: fail(0) loses the
  // first upload, answer(1, …) completes the second.
  const uploads = heldCalls<string>()
  jest.mocked(uploadImage).mockImplementation(uploads.call)
  return uploads
}

// Tests about another admin sign in again as ilya before they open a screen.
beforeEach(async () => {
  await service.signInAs('masha')
})

test('the list shows no rows of another query, and one letter is no search', async () => {
  show(() => <Communities initialQuery="кино" />)
  expect(await screen.findByText('Последний ряд')).toBeOnTheScreen()
  await type('Найти сообщество', 'шахматы')
  // Checked with no wait after typing: the old rows have to go at once, not when the new answer
  // comes.
  expect(screen.queryByText('Последний ряд')).toBeNull()
  expect(await screen.findByText('Ничего не нашлось')).toBeOnTheScreen()
  // Three characters, but a single letter once the spaces are trimmed, so the user's own
  // communities are shown instead of results.
  await type('Найти сообщество', ' ш ')
  expect(screen.getByText('Ваши сообщества')).toBeOnTheScreen()
})

test.each([
  ['the list', 'GET /me/communities', () => <Communities />, 'Настольный четверг'],
  ['a search', 'GET /communities', () => <Communities initialQuery="кино" />, 'Последний ряд'],
  ['the page', 'GET /communities/*', () => <CommunityPane id={GAMES} />, 'Созвать встречу'],
  ['its meetings', 'GET /communities/*/activities', () => <CommunityPane id={GAMES} />, /Каркассон/],
  ['its members', 'GET /communities/*/members', () => <CommunityMembers id={GAMES} />, /^Состоят/],
] as const)('%s that could not be loaded says so and offers another try', async (_name, call, Screen, content) => {
  // Just one call is refused, so the press on the retry button gets a real answer.
  service.refuse(call, { status: 503, times: 1 })
  show(Screen)
  await press('Повторить')
  // Content that is hidden from accessibility counts as well, since the question here is whether
  // it was loaded.
  await screen.findByText(content, { includeHiddenElements: true })
})

test.each([
  ['a community', () => <CommunityPane id={GAMES} />],
  ['an interest', () => <InterestPane tag="настолки" />],
])('the meetings of %s may be in other towns, and tell how far that is', async (_what, Screen) => {
  phone.position = { lat: 59.94, lng: 30.31 }
  show(Screen)
  await screen.findByRole('button', { name: /Каркассон.* · 635 км,/ })
  // The position was set beforehand, and the distance has to be told without putting a question to
  // the phone.
  expect(phone.questions).toEqual([])
})

test('an editor of a deleted community does not blame the connection', async () => {
  service.refuse('GET /communities/*', { status: 404 })
  show(() => <CommunityEditor id={GAMES} />)
  expect(await screen.findByText(NOT_FOUND)).toBeOnTheScreen()
})

test.each([
  [403, 'Список участников закрыт.'],
  [404, NOT_FOUND],
])('members refused with %d: %s', async (status, words) => {
  // Without `times` the refusal holds for every matching call, so a repeated load cannot replace
  // the words that are looked for.
  service.refuse('GET /communities/*/members', { status })
  show(() => <CommunityMembers id={GAMES} />)
  expect(await screen.findByText(words)).toBeOnTheScreen()
})

describe('the page', () => {
  test('outlives a failed reload, gives way to a 404, and is back with the next answer', async () => {
    // Compares the whole path, which leaves out the loads of members and meetings below the same
    // community.
    const loads = () => service.requests().filter(({ path }) => path === `/communities/${GAMES}`)
    show(() => <CommunityPane id={GAMES} />)
    await screen.findByText('Созвать встречу')
    const meeting = await screen.findByLabelText(/Каркассон/)

    service.refuse('GET /communities/*', { status: 400, times: 1 })
    leaveAndReturn()
    // This is the element found before leaving. Had the page been mounted anew or cleared for the
    // reload, it would no longer be on the screen.
    expect(meeting).toBeOnTheScreen()
    // The second request must be made and the loading mark gone before the next check; otherwise
    // it could pass while the failure is still on its way.
    await waitFor(() => expect(loads()).toHaveLength(2))
    await waitFor(() => expect(screen.queryByLabelText('Загрузка')).not.toBeOnTheScreen())
    expect(screen.getByText('Созвать встречу')).toBeOnTheScreen()

    // Unlike the 400 above, a 404 is an answer about the community itself, so it replaces what was
    // shown. It is given once, and the return after it loads the page again.
    service.refuse('GET /communities/*', { status: 404, times: 1 })
    leaveAndReturn()
    expect(await screen.findByText(NOT_FOUND)).toBeOnTheScreen()
    leaveAndReturn()
    expect(await screen.findByText('Созвать встречу')).toBeOnTheScreen()
  })

  test('offers no second join before it knows of the first', async () => {
    show(() => <CommunityPane id={communityId('kino')} />)
    await screen.findByText('Вступить')
    // The join itself goes through, and the read that follows it is held. Until that read ends,
    // the button has to keep saying that the join is under way.
    const release = service.hold('GET /communities/*')
    await press('Вступить')
    await waitFor(() => expect(writes()).toHaveLength(1))
    // Leaves time for the answer to the POST to be taken in; checked sooner, the label would prove
    // nothing.
    await delay(50)
    expect(screen.getByText('Вступаем…')).toBeOnTheScreen()
    release()
    await screen.findByText('Выйти из сообщества')
  })

  test('offers no second join when it cannot tell what came of the first', async () => {
    show(() => <CommunityPane id={communityId('kino')} />)
    await screen.findByText('Вступить')
    // The join reaches the service, but each read after it fails. The page cannot know whether the
    // user is a member, so it must not offer to join.
    service.refuse('GET /communities/*', { status: 503 })
    await press('Вступить')
    await waitFor(() => expect(screen.queryByText('Вступаем…')).not.toBeOnTheScreen())
    expect(screen.queryByText('Вступить')).toBeNull()
  })

  test('knows of a join and a leave whose answers got lost', async () => {
    // With `cut: 'answer'` the service carries out the call and the reply is lost. The page has to
    // learn the outcome by reading, and the press on the leave button succeeds only if the join
    // became known.
    service.refuse('POST /communities/*/join', { cut: 'answer', times: 1 })
    service.refuse('POST /communities/*/leave', { cut: 'answer', times: 1 })
    // Toasts left from earlier tests would make the last check fail.
    jest.mocked(ToastAndroid.show).mockClear()
    show(() => <CommunityPane id={communityId('kino')} />)
    await press('Вступить')
    await press('Выйти из сообщества')
    await screen.findByText('Вступить')
    expect(ToastAndroid.show).not.toHaveBeenCalled()
  })

  test('takes a join that is answered without a body for no failure', async () => {
    // Taken before the spy replaces it; the mock would otherwise call itself. The real request is
    // sent, and `void` drops its body, so the caller gets undefined.
    const { post } = api
    jest.spyOn(api, 'post').mockImplementationOnce(async (...call) => void (await post(...call)))
    jest.mocked(ToastAndroid.show).mockClear()
    show(() => <CommunityPane id={communityId('kino')} />)
    await press('Вступить')
    await screen.findByText('Выйти из сообщества')
    expect(ToastAndroid.show).not.toHaveBeenCalled()
  })

  test('tells of a failed leave', async () => {
    service.refuse('POST /communities/*/leave', { status: 409, message: 'Не сейчас', times: 1 })
    show(() => <CommunityPane id={communityId('beg')} />)
    await press('Выйти из сообщества')
    await toasted('Не сейчас')
    // The refusal is used up, so the same button has to be there again and work the second time.
    await press('Выйти из сообщества')
    expect(await screen.findByText('Вступить')).toBeOnTheScreen()
  })
})

test('an admin may remove everybody but the owner and himself, and finds only newcomers to add', async () => {
  await service.signInAs('ilya')
  show(() => <CommunityMembers id={GAMES} />)
  // Waiting for one remove button shows that the list is loaded; only then does the absence of the
  // others mean anything.
  await screen.findByLabelText(/^Убрать Екатерина/)
  expect(screen.queryByLabelText(/^Убрать (Мария|Илья)/)).toBeNull()

  await press('Добавить участников')
  service.refuse('GET /users/search', { status: 503, times: 1 })
  await type('Найти по имени', 'Ол')
  await press('Повторить')
  await screen.findByLabelText(/^Добавить: Ольга/)
  // Oleg's name also begins with the typed letters. Olga's row is already there, so his is left
  // out rather than still loading.
  expect(screen.queryByLabelText(/^Добавить: Олег/)).toBeNull()
  await press(/^Добавить: Ольга/)
  await toasted('Добавили')
  expect(await screen.findByText('Состоят · 11')).toBeOnTheScreen()
})

test('whoever was added without an answer is no member of old', async () => {
  // The member is stored although the app hears nothing back. The app has to report the addition
  // as its own work, not as somebody who was there before, and must not send it twice.
  service.refuse('POST /communities/*/members', { cut: 'answer', times: 1 })
  show(() => <CommunityMembers id={GAMES} />)
  await press('Добавить участников')
  await type('Найти по имени', 'Ол')
  await press(/^Добавить: Ольга/)
  await toasted('Добавили')
  expect(writes()).toHaveLength(1)
})

test('whoever was let in is a member at once: a big community takes long to load', async () => {
  show(() => <CommunityMembers id={GAMES} />)
  await press(/^Принять заявку: Полина/)
  await screen.findByText('Состоят · 11')
  expect(screen.queryByLabelText(/^Принять заявку: Полина/)).toBeNull()
  // The question mark picks out loads of the list, as opposed to the POST that accepts the
  // request. A single load means that the new count was reached without reading all members again.
  expect(service.requests().filter(({ path }) => path.includes('/members?'))).toHaveLength(1)
})

test('a request that another admin has answered meanwhile leaves the list', async () => {
  show(() => <CommunityMembers id={GAMES} />)
  await screen.findByLabelText(/^Принять заявку: Полина/)
  // Ilya rejects the request while it is still on Masha's screen, so her press comes too late. The
  // remaining count shows that the row is gone as well.
  await service.act('ilya', `POST /communities/${GAMES}/members/${personId('polina')}/reject`)
  await press(/^Принять заявку: Полина/)
  await toasted('Этой заявки больше нет')
  expect(await screen.findByText('Заявки · 1')).toBeOnTheScreen()
})

test('an admin who is dismissed meanwhile loses the controls', async () => {
  await service.signInAs('ilya')
  show(() => <CommunityMembers id={GAMES} />)
  await screen.findByLabelText(/^Принять заявку: Полина/)
  // The app stays signed in as ilya while masha takes his role away. His next press is what
  // reveals it, and both kinds of control have to disappear.
  await service.act('masha', `DELETE /communities/${GAMES}/helpers/${personId('ilya')}`)
  await press(/^Принять заявку: Полина/)
  await waitFor(() => expect(screen.queryByLabelText(/^(Принять|Убрать)/)).not.toBeOnTheScreen())
})

describe('the editor', () => {
  const edit = (id = GAMES) => show(() => <CommunityEditor id={id} />)
  // Walks through all three steps of the owner's form, since the save button is on the last one.
  // An admin's form has two steps and does not use this helper.
  const saveFromStart = async () => {
    await goToSteps('интересы', 'доверие')
    await press('Сохранить')
  }

  test('has no form before the record, and leaves helpers alone that it could not read', async () => {
    service.refuse('GET /communities/*', { status: 400, times: 1 })
    // The helpers fail to load as well. The form then has no field for them, and saving must not
    // send a list it never read.
    service.refuse('GET /communities/*/helpers', { status: 400, times: 1 })
    edit()
    await screen.findByText('Не удалось загрузить')
    expect(screen.queryByLabelText('Название')).toBeNull()

    await press('Повторить')
    await goToSteps('интересы', 'доверие')
    expect(screen.queryByLabelText('Найти по имени')).toBeNull()
    service.refuse('DELETE /communities/*', { status: 409, message: 'Не сейчас' })
    await press('Удалить сообщество')
    await toasted('Не сейчас')

    await press('Сохранить')
    await waitFor(() => expect(screen.queryByText('Сохраняем…')).not.toBeOnTheScreen())
    // The refused deletion is the first write and is skipped. toMatchObject compares array
    // lengths, so the PATCH has to be the only other write, with none for the helpers.
    expect(writes().slice(1)).toMatchObject([{ method: 'PATCH', body: { name: 'Настольный четверг' } }])
  })

  test('keeps what another admin has changed meanwhile, and is done though the first answer got lost', async () => {
    edit()
    await type('Город', 'Тверь')
    await goToSteps('интересы', 'доверие')
    // Ilya reads the whole record and sends it back with two fields changed, after Masha has typed
    // her city but before she saves.
    const { community } = await service.act<{ community: Community }>('ilya', `GET /communities/${GAMES}`)
    await service.act('ilya', `PATCH /communities/${GAMES}`, { ...community, description: 'Новое', city: 'Тула' })
    service.refuse('PATCH /communities/*', { cut: 'answer', times: 1 })
    await press('Сохранить')
    const saved = { body: { description: 'Новое', city: 'Тверь' } }
    // The empty object stands for Ilya's PATCH. Both of Masha's attempts carry his description,
    // which she did not touch, and her own Тверь in place of his Тула. The second attempt follows
    // the lost answer.
    await waitFor(() => expect(writes()).toMatchObject([{}, saved, saved]))
  })

  test('says that nothing is saved when it could not even read what others have changed', async () => {
    edit()
    await goToSteps('интересы', 'доверие')
    // A hold with a status ends in that refusal once released. The gap is noted while the read is
    // still waiting, so the save meets both.
    const release = service.hold('GET /communities/*', { status: 503 })
    await press('Сохранить')
    act(noteGap)
    release()
    await toasted('Не удалось сохранить')
  })

  test('founds one community, as the form says last, though the first answer got lost', async () => {
    service.refuse('POST /communities', { cut: 'answer', times: 1 })
    // The community is founded, but the list that could prove it is refused too, so the form can
    // only say that it may have been saved.
    service.refuse('GET /me/communities', { status: 503, times: 1 })
    show(() => <CommunityEditor tag="шахматы" />)
    await type('Название', 'Этюды')
    await saveFromStart()
    await toasted('Ответа не было. Возможно, всё уже сохранено')
    // Two steps back lead from the last step to the first, where the name is.
    await press('Назад')
    await press('Назад')
    await type('Название', 'Этюды по средам')
    await saveFromStart()
    await waitFor(() => expect(writes()).toHaveLength(2))
    // Asks the service itself: two writes, yet one community under the tag, and it bears the later
    // name.
    const { items } = await service.act<Page<Community>>(
      'masha',
      `GET /communities?tag=${encodeURIComponent('шахматы')}`,
    )
    expect(items.map(({ name }) => name)).toEqual(['Этюды по средам'])
  })

  test('brings nobody back who has left since it was opened', async () => {
    edit()
    await goToSteps('интересы', 'доверие')
    await screen.findByText(service.person('ilya').name)
    // Ilya leaves while the open form still lists him among the helpers. The two writes expected
    // below are this one and the PATCH; a third would be an attempt to put him back.
    await service.act('ilya', `POST /communities/${GAMES}/leave`)
    await press('Сохранить')
    await waitFor(() => expect(writes().at(-1)?.method).toBe('PATCH'))
    await waitFor(() => expect(screen.queryByText('Сохраняем…')).not.toBeOnTheScreen())
    expect(writes()).toHaveLength(2)
  })

  test('saves nothing when the cover that it waited for is lost', async () => {
    edit()
    const uploads = holdUploads()
    await press('Сменить обложку')
    await saveFromStart()
    // The save is already pressed and waiting for the upload, so its failure must end the save
    // before anything is sent.
    await uploads.fail(0)
    await toasted('Обложка не загрузилась')
    expect(writes()).toEqual([])
  })

  test.each([
    ['came from a link', []],
    ['was opened from the list', ['/communities']],
  ] as const)('leads to the list from a deleted community that %s, and not back to it', async (_way, before) => {
    const screens = {
      communities: Blank,
      'community/[id]': Blank,
      'community/edit': () => <CommunityEditor id={GAMES} />,
    }
    // The first address opens the app and the rest are pushed on top. Opened from the list, the
    // stack is list, community, editor; from a link it lacks the list.
    const [first, ...next] = [...before, `/community/${GAMES}` as const, '/community/edit' as const]
    openApp(first, screens, Stack)
    for (const address of next) act(() => router.push(address))
    await goToSteps('интересы', 'доверие')
    await press('Удалить сообщество')
    await waitFor(() => expect(screen).toHavePathname('/communities'))
    // Nothing may lie beneath the list in either case, neither the deleted community nor a second
    // copy of the list.
    expect(router.canGoBack()).toBe(false)
  })

  test('gives an admin two steps, each with its demand', async () => {
    edit(communityId('knigi'))
    // A lone space is no name, so the form stays on the first step and states its demand. Later '
    // Вслух ' is sent trimmed and the emptied city as null.
    await type('Название', ' ')
    await goToSteps('интересы')
    expect(screen.getByText('Придумайте название')).toBeOnTheScreen()
    await type('Название', ' Вслух ')
    await type('Город', '')
    await goToSteps('интересы')
    expect(screen.getByText('2 из 2 · Интересы')).toBeOnTheScreen()

    // A press on a chosen interest takes it off, and this was the only one. The save is then
    // refused on the spot: the single write expected at the end is the one made after кино is
    // chosen.
    await userEvent.press(screen.getByText('книги'))
    await press('Сохранить')
    expect(screen.getByText('Выберите хотя бы один интерес')).toBeOnTheScreen()
    await userEvent.press(screen.getByText('кино'))
    await press('Сохранить')
    await waitFor(() =>
      expect(writes()).toMatchObject([{ body: { name: 'Вслух', city: null, interestTags: ['кино'] } }]),
    )
  })
})

describe('the posts', () => {
  const FIELD = 'Написать в сообщество'
  const showPosts = () => show(() => <CommunityPosts id={GAMES} />)

  test('a send waits for its photos and keeps what is typed meanwhile; a lost photo stops it', async () => {
    showPosts()
    await type(FIELD, 'Итоги')
    const uploads = holdUploads()
    await press('Добавить фото')
    await press('Опубликовать')
    await uploads.fail(0)
    await toasted('Снимки не загрузились')
    expect(writes()).toEqual([])

    await press('Добавить фото')
    await press('Опубликовать')
    await type(FIELD, 'Итоги И ещё')
    // Number 1, because the failed upload was number 0. The text sent is the one at the press,
    // Итоги; from the field's Итоги И ещё that part is removed and И ещё remains.
    await uploads.answer(1, PHOTO)
    await waitFor(() => expect(screen.getByLabelText(FIELD)).toHaveDisplayValue('И ещё'))
    expect(writes()).toMatchObject([{ body: { text: 'Итоги', photoUrls: [PHOTO] } }])
    expect(screen.queryByLabelText('Убрать снимок')).toBeNull()
  })

  test('the preview belongs to the typed link alone, and stays away once it is removed', async () => {
    showPosts()
    await type(FIELD, 'https://ges-2.org')
    await screen.findByText('ГЭС-2')
    // The added slash makes it a different link, so the card has to go at once. In the next text
    // the comma ends the link, which is the first one again, and its card is back to be removed.
    await type(FIELD, 'https://ges-2.org/')
    expect(screen.queryByText('ГЭС-2')).toBeNull()
    await type(FIELD, 'https://ges-2.org, пойдём?')
    await press('Убрать карточку ссылки')
    await press('Опубликовать')
    await waitFor(() => expect(writes()).toMatchObject([{ body: { hidePreview: true } }]))
  })

  test('a preview that is removed while the send waits for a photo stays out of the post', async () => {
    showPosts()
    await type(FIELD, 'https://ges-2.org')
    await screen.findByText('ГЭС-2')
    const uploads = holdUploads()
    // The card is removed after the press on publish but before the upload ends. Unlike the text,
    // which is fixed at the press, this choice still has to count when the post goes out.
    for (const name of ['Добавить фото', 'Опубликовать', 'Убрать карточку ссылки']) await press(name)
    await uploads.answer(0, PHOTO)
    await waitFor(() => expect(writes()).toMatchObject([{ body: { hidePreview: true } }]))
  })

  test('a failed pin or take-down is told of, and taking down the edited post empties the composer', async () => {
    service.refuse('POST /community-posts/*/pin', { status: 409, message: 'Не закрепить' })
    service.refuse('DELETE /community-posts/*', { status: 409, message: 'Не снять', times: 1 })
    showPosts()
    await fromMenu(/^Сыграли/, 'Изменить')
    // Editing loads the post's five photos into the composer.
    expect(screen.getAllByLabelText('Убрать снимок')).toHaveLength(5)
    await fromMenu(/^Сыграли/, 'Закрепить наверху')
    await toasted('Не закрепить')
    await fromMenu(/^Сыграли/, 'Снять')
    await toasted('Не снять')

    // The deletion was refused once and now succeeds. The post being edited no longer exists, so
    // its text must not stay in the field.
    await fromMenu(/^Сыграли/, 'Снять')
    await waitFor(() => expect(screen.queryByText(/^Сыграли/)).not.toBeOnTheScreen())
    expect(screen.getByLabelText(FIELD)).toHaveDisplayValue('')
  })
})

describe('a discussion', () => {
  const POST = postId('pravila')
  const showPost = () => show(() => <CommunityPostScreen id={POST} />)
  const comment = async (text: string) => {
    await type('Ответить', text)
    await press('Отправить комментарий')
  }

  test.each([
    ['misses', false],
    ['already holds', true],
  ])('shows a sent comment once when a load that began earlier %s it', async (_name, holds) => {
    showPost()
    await screen.findByText(/^И не подсказываем/)
    // A copy of the comments from before the send. The next call of listComments, set off by the
    // return, is held and later answered either with this copy or with a fresh page that includes
    // the new comment.
    const before = await postCalls.listComments(POST)
    const late = heldCalls<typeof before>()
    jest.spyOn(postCalls, 'listComments').mockImplementationOnce(late.call)
    leaveAndReturn()

    await comment('Согласна')
    await screen.findByText('2 комментария')
    const page = holds ? await postCalls.listComments(POST) : before
    await late.answer(0, page)
    expect(screen.getAllByText('Согласна')).toHaveLength(1)
  })

  test('shows a sent comment after those of others: coming later, they would push it out of sight', async () => {
    showPost()
    await screen.findByText(/^И не подсказываем/)
    await service.act('ilya', `POST /community-posts/${POST}/comments`, { text: 'Согласен', replyToId: null })
    const release = service.hold('GET /community-posts/*/comments')
    await comment('Согласна')
    // The count grows from one to two by the app's own comment; Ilya's is stored but not yet
    // loaded. With the reload still held, the sent comment must not be shown ahead of his.
    await screen.findByText('2 комментария')
    expect(screen.queryByText('Согласна')).toBeNull()
    release()
    await screen.findByText('Согласна')
    expect(screen.getByText('Согласен')).toBeOnTheScreen()
  })

  test('holds a comment once whose first answer got lost, beside the same words of a friend', async () => {
    await service.act('ilya', `POST /community-posts/${POST}/comments`, { text: 'Согласна', replyToId: null })
    service.refuse('POST /community-posts/*/comments', { cut: 'answer', times: 1 })
    showPost()
    await comment('Согласна')
    // An emptied field marks the end of the send, retries included, so the service can now be
    // asked what it holds.
    await waitFor(() => expect(screen.getByLabelText('Ответить')).toHaveDisplayValue(''))
    const { items } = await postCalls.listComments(POST)
    // The same words appear once for each author, Ilya first. A comment sent twice would add a
    // third entry, so a lost answer has to be settled by looking for the user's own comment.
    expect(items.filter(({ text }) => text === 'Согласна').map(({ author }) => author.id)).toEqual([
      personId('ilya'),
      personId('masha'),
    ])
  })

  test('stays through a failed reload, as does what is typed during a send', async () => {
    showPost()
    await screen.findByText(/^И не подсказываем/)
    await type('Ответить', 'Раз')
    service.refuse('GET /community-posts/*', { status: 503, times: 1 })
    const loads = service.requests().length
    leaveAndReturn()
    // The return asks for two things, the post and its comments; the short delay then lets the
    // refusal arrive before the text is checked.
    await waitFor(() => expect(service.requests()).toHaveLength(loads + 2))
    await delay(50)
    expect(screen.getByText(/^И не подсказываем/)).toBeOnTheScreen()

    // Pressed and typed with no wait in between, so the change falls within the send. Раз is what
    // was sent, and два is what has to remain of Раз два.
    fireEvent.press(await screen.findByLabelText('Отправить комментарий'))
    fireEvent.changeText(screen.getByLabelText('Ответить'), 'Раз два')
    await waitFor(() => expect(screen.getByLabelText('Ответить')).toHaveDisplayValue('два'))
  })

  test('brings a friend’s comment with the next return to the app when its first load has failed', async () => {
    const comeBack = () => (['background', 'active'] as const).forEach(state => act(() => setAppState(state)))
    const asked = () => service.requests().filter(({ path }) => path.endsWith('/comments')).length
    showPost()
    await screen.findByText(/^И не подсказываем/)
    await service.act('ilya', `POST /community-posts/${POST}/comments`, { text: 'Согласен', replyToId: null })
    service.refuse('GET /community-posts/*/comments', { status: 503, times: 1 })
    const before = asked()
    comeBack()
    // The failing load must have been asked for before the second return. That return then has to
    // ask again, though no new event has told of the comment.
    await waitFor(() => expect(asked()).toBe(before + 1))
    comeBack()
    await screen.findByText('Согласен')
  })

  test('deleting the answered comment drops the answer and the count; a failure changes nothing', async () => {
    service.refuse('DELETE /community-comments/*', { status: 409, message: 'Не удалить', times: 1 })
    showPost()
    await fromMenu(/^И не подсказываем/, 'Ответить')
    await fromMenu(/^И не подсказываем/, 'Удалить')
    await toasted('Не удалить')
    // The refused deletion leaves the answer to that comment in place. Once the second attempt
    // succeeds, the discussion is empty and there is nothing left to answer.
    expect(screen.getByLabelText('Отменить ответ')).toBeOnTheScreen()

    await fromMenu(/^И не подсказываем/, 'Удалить')
    expect(await screen.findByText('Начало обсуждения')).toBeOnTheScreen()
    expect(screen.queryByLabelText('Отменить ответ')).toBeNull()
  })
})
