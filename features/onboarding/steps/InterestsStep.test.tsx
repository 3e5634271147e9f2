/*
 * Covers how many interests are enough on each way, how own interests are added, and what happens
 * to presses while an answer is being sent. `open` puts a draft in place and shows the step; the
 * small helpers look the controls up anew at each call, so they see the current render.
 */
import { fireEvent, screen, userEvent, waitFor } from '@testing-library/react-native'
import { ToastAndroid } from 'react-native'

import { wipeLocalData } from '@/lib/storage/cache'
import { type OnboardingIntent, saveOnboarding } from '@/lib/account/onboarding'
import { openOnboarding } from '@/test/openOnboarding'
import { useTestService } from '@/test/service'

const service = useTestService()

const chip = (name: string) => screen.getByRole('checkbox', { name })
const choose = (name: string) => userEvent.press(chip(name))
const next = () => userEvent.press(screen.getByRole('button', { name: 'Дальше' }))

/**
 * The draft has to be saved before the screen opens, because the step reads its tags only once, on
 * mount.
 */
async function open(intent: OnboardingIntent | undefined, interestTags: string[]) {
  await wipeLocalData()
  await service.signInAs('roma@example.com')
  await saveOnboarding('interests', { intent, interestTags })
  openOnboarding('interests')
  await screen.findByRole('heading', { name: 'Что вам интересно?' })
}

// Without an intent two tags are refused with a message, and the third lets the newcomer go on to
// the time step.
test('every step passed takes three interests', async () => {
  await open(undefined, ['кофе', 'йога'])
  expect(chip('Йога')).toBeChecked()
  await next()
  expect(screen.getByRole('alert')).toHaveTextContent('Выберите хотя бы 3 — так рекомендации будут точнее')
  await choose('Кино')
  await next()
  await waitFor(() => expect(screen).toHavePathname('/onboarding/time'))
})

// With an intent the button is disabled at zero tags, one is enough, and the next step is the last
// one.
test('the short way takes one', async () => {
  await open('find', [])
  expect(screen.getByRole('button', { name: 'Дальше' })).toBeDisabled()
  await choose('Кино')
  await next()
  await waitFor(() => expect(screen).toHavePathname('/onboarding/done'))
})

// The count runs 18, then 19 with «велосипед», still 19 after its repeat, and 20 with «книги»;
// «лыжи» would be the 21st and is refused.
test('own interests join the others once, up to twenty', async () => {
  await open(
    'find',
    Array.from({ length: 18 }, (_, index) => `своё ${index}`),
  )
  await userEvent.press(screen.getByRole('button', { name: 'Показать все интересы' }))
  const input = screen.getByLabelText('Свой интерес')
  // Returns the text left in the field and the latest toast. The toast is undefined until one has
  // been shown and then stays until the next, so it tells something only where a new one is
  // expected.
  const add = (text: string) => {
    fireEvent.changeText(input, text)
    fireEvent(input, 'submitEditing')
    return [input.props.value, jest.mocked(ToastAndroid.show).mock.lastCall?.[0]]
  }

  expect(add('  ВЕЛОСИПЕД ')).toEqual(['', undefined])
  expect(chip('Велосипед')).toBeChecked()
  expect(add('велосипед')).toEqual(['', 'Уже выбрано. «велосипед» в списке.'])
  add('Книги')
  // A typed name that matches a ready-made interest checks that chip instead of adding a second
  // one.
  expect(screen.getAllByRole('checkbox', { name: 'Книги', checked: true })).toHaveLength(1)
  // The refused text stays in the field, unlike the repeated one, which was cleared.
  expect(add('лыжи')).toEqual(['лыжи', 'Больше не помещается. Интересов может быть до 20.'])
  await next()
  await waitFor(() => expect(screen).toHavePathname('/onboarding/done'))
})

// The limit is checked only for typed interests, so a chip can bring the list to 21.
test('beyond twenty the ready-made ones can still be chosen', async () => {
  await open(
    'find',
    Array.from({ length: 20 }, (_, index) => `своё ${index}`),
  )
  await choose('Кино')
  await next()
  await waitFor(() => expect(screen).toHavePathname('/onboarding/done'))
})

test('nothing can be chosen that the answer on its way does not hold', async () => {
  await open('find', ['кофе'])
  // Holding the request open makes the next press land while the answer is on its way; the 503
  // then brings the newcomer back to the step with the old selection.
  const release = service.hold('PATCH /me', { status: 503, times: 1 })
  await next()
  await choose('Кино')
  release()
  expect(await screen.findByRole('alert')).toBeOnTheScreen()
  expect(chip('Кино')).not.toBeChecked()
})
