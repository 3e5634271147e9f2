/** What becomes of words that are typed while a form is being saved. */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native'
import { type Href, router, Stack } from 'expo-router'

import Leg from '@/app/activity/[id]/leg'
import EditCommunity from '@/app/community/edit'
import EditList from '@/app/list/edit'
import EditPlace from '@/app/my-place/edit'
import EditProfile from '@/app/profile/edit'
import { uploadImage } from '@/lib/client/upload'
import type { Call } from '@/service/controls'
import { idFor } from '@/service/core/ids'

import { heldCalls } from '../heldCalls'
import { Blank, openApp } from '../openApp'
import { communityId, meetingId, myPlaceId, placeListId, useTestService } from '../service'
import { goToSteps, press } from '../steps'

// uploadImage becomes a mock function here, so the test itself decides when an upload ends.
jest.mock('@/lib/client/upload')
jest.mock('@/ui/photos/picking/pickFromGallery', () => ({ pickFromGallery: async () => ['file:///new.jpg'] }))
jest.mock('@/ui/photos/picking/pickImageFile', () => ({ pickImageFile: async () => 'file:///new.jpg' }))

const service = useTestService()

const SCREENS = {
  index: Blank,
  'activity/[id]/leg': Leg,
  'community/edit': EditCommunity,
  'list/edit': EditList,
  'my-place/edit': EditPlace,
  'profile/edit': EditProfile,
}

interface Form {
  who?: string
  url: string
  /** The steps up to the field, and those from there to the button. */
  before?: string[]
  after?: string[]
  field: string
  /** The presses that pick a photo beside the field. */
  photo?: (string | RegExp)[]
  /**
   * The method and path of the saving request, with * where an id stands. service.hold gets it
   * whole, while the count of sent requests below compares its method alone.
   */
  save: Call
}

const FORMS: Record<string, Form> = {
  'a profile': {
    url: '/profile/edit',
    field: 'О себе',
    photo: ['Изменить фото', /Файл/],
    save: 'PATCH /me',
  },
  'a community': {
    url: `/community/edit?id=${communityId('nastolki')}`,
    after: ['интересы', 'доверие'],
    field: 'Название',
    photo: ['Сменить обложку'],
    save: 'PATCH /communities/*',
  },
  'an own place': {
    url: `/my-place/edit?id=${myPlaceId('home')}`,
    before: ['как войти', 'приметы'],
    after: ['доверие'],
    field: 'Как найти',
    photo: ['Добавить фото'],
    save: 'PATCH /me/places/*',
  },
  'a place list': {
    url: `/list/edit?id=${placeListId('coffee')}`,
    field: 'Название',
    photo: ['Сменить обложку'],
    save: 'PATCH /place-lists/*',
  },
  'a leg of a trip': {
    who: 'aigul',
    url: `/activity/${meetingId('kazan')}/leg?legId=${idFor('leg train 37')}`,
    field: 'Куда',
    save: 'PATCH /activities/*/legs/*',
  },
}

test.each(Object.entries(FORMS))(
  '%s goes with what is typed before its photo is there, and takes no word from then on until it is refused',
  async (_name, { who = 'masha', url, before = [], after = [], field, photo = [], save }) => {
    const upload = heldCalls<string>()
    jest.mocked(uploadImage).mockImplementation(upload.call)
    await service.signInAs(who)
    openApp('/', SCREENS, Stack)
    // The form is pushed over '/' so that a save that succeeds has a screen to return to; the wait
    // for that pathname near the end relies on it.
    act(() => router.push(url as Href))

    // The field is looked up anew for each text, because it leaves the screen during the save and
    // comes back after the refusal.
    const type = async (text: string) => fireEvent.changeText(await screen.findByLabelText(field), text)
    const pressSave = async () => {
      await goToSteps(...after)
      await press('Сохранить')
    }

    await goToSteps(...before)
    for (const control of photo) await press(control)
    await type('До фото')
    // The hold has to be in place before the button is pressed. It keeps the first save waiting
    // until answer() is called and then refuses it with 403; times: 1 lets the second save
    // through.
    const answer = service.hold(save, { status: 403, message: 'Нельзя', times: 1 })
    await pressSave()
    // One press of «Назад» for each step in after leads back to the field: two for a community,
    // none for a profile.
    for (const back of after.map(() => 'Назад')) await press(back)
    // The save is pressed while the upload is still open, so the words typed now must replace «До
    // фото» in the first request. Without a photo there is no such pause, and «До фото» is what
    // goes out.
    if (photo.length > 0) {
      await type('С фото')
      await upload.answer(0, '/uploads/new.png')
    }
    // This must come before answer(): the refusal brings the field back, and the wait could then
    // miss that it was gone.
    await waitFor(() => expect(screen.queryByLabelText(field)).not.toBeOnTheScreen())

    answer()
    await type('После отказа')
    await pressSave()
    await waitFor(() => expect(screen).toHavePathname('/'))
    // Reads drop out by their method. A stray second PATCH would stay in the list and fail the
    // comparison, so this also proves that each press sent one request.
    const calls = service.requests().filter(({ method }) => save.startsWith(method))
    const sent = calls.map(({ body }) => JSON.stringify(body))
    expect(sent).toEqual([
      expect.stringContaining(photo.length > 0 ? 'С фото' : 'До фото'),
      expect.stringContaining('После отказа'),
    ])
    // The upload was answered once, before the refusal, so the second save has to carry the
    // address that the first one got.
    if (photo.length > 0) expect(sent[1]).toContain('/uploads/new.png')
  },
)
