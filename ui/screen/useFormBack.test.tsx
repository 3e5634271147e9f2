/*
 * Walks through in-memory routes to check when leaving a form puts a question to the user first.
 * The cases open a form over `/`, change its state from outside, leave by a button, the back key
 * or a jump to the tabs, and then compare the path and the calls to the mocked `askUser`. Unless a
 * case says otherwise that mock answers no, so a form that asks stays at `/create`. The rest
 * covers the swipe, a form beneath another screen, and what changes while the question is
 * unanswered.
 */
import '@/test/reanimated'

import { act, screen } from '@testing-library/react-native'
import { router, Stack } from 'expo-router'
import { renderRouter } from 'expo-router/testing-library'
import { NavigationContext } from 'expo-router/react-navigation'
import { use, useState } from 'react'

import { askUser } from '@/lib/device/dialogs/askUser'
import { pressBackKey } from '@/test/backKey'
import { Blank } from '@/test/openApp'

import { closeScreens, goBack } from './goBack'
import { useFormBack } from './useFormBack'

jest.mock('@/lib/device/dialogs/askUser')

const openTabs = () => closeScreens(() => router.dismissTo('/'))

type State = Parameters<typeof useFormBack>[0]

/**
 * Opens the form over `/`, so that leaving has somewhere to land, and returns what changes its
 * state. Changes are merged into the first state, not the latest: after `{ typed: 'Кофе' }`, a
 * call with `{ isSent: true }` alone would bring the first `typed` back.
 */
function openForm(state: State): (changes: Partial<State>) => void {
  let change: (next: State) => void = () => {}
  function Form() {
    const [form, setForm] = useState(state)
    change = setForm
    useFormBack(form)
    return null
  }
  renderRouter({ _layout: () => <Stack />, index: Blank, create: Form, feed: Blank })
  act(() => router.push('/create'))
  return changes => act(() => change({ ...state, ...changes }))
}

// The reset also drops an answer set by the case before, so a yes given there can't close a form
// here.
beforeEach(() => jest.mocked(askUser).mockReset().mockResolvedValue(false))

describe.each([
  ['a button', goBack],
  ['the back key', () => void (pressBackKey() || router.back())],
  ['the navigation beside it', openTabs],
])('%s', (_name, leave) => {
  // In the third row `typed` starts undefined, so «Кофе» becomes the text the form is compared
  // with and doesn't count as filled. In the last one it differs from the opening '', and only
  // `isSent` lets the form go unasked.
  test.each<[string, State, Partial<State>]>([
    ['nothing was typed', { typed: '', isSent: false }, {}],
    ['the text is as it was', { typed: 'Кофе', isSent: false }, { typed: 'Кофе' }],
    ['it was read after it opened', { typed: undefined, isSent: false }, { typed: 'Кофе' }],
    ['it was sent', { typed: '', isSent: false }, { typed: 'Кофе', isSent: true }],
  ])('closes a form at once when %s', async (_case, state, changes) => {
    openForm(state)(changes)
    await act(async () => leave())
    expect(screen).toHavePathname('/')
    expect(askUser).not.toHaveBeenCalled()
  })

  test('closes a filled form only when the user agrees, who is asked once', async () => {
    openForm({ typed: '', isSent: false })({ typed: 'Кофе' })
    // Both calls are made before the first answer can arrive, as with a double tap.
    await act(async () => void [leave(), leave()])
    expect(screen).toHavePathname('/create')
    expect(askUser).toHaveBeenCalledTimes(1)
    jest.mocked(askUser).mockResolvedValue(true)
    await act(async () => leave())
    expect(screen).toHavePathname('/')
  })
})

test('a swipe closes a screen only when none of its forms is filled', () => {
  let change: (typed: string[]) => void = () => {}
  let setOptions: jest.SpyInstance | undefined
  function Forms() {
    const [typed, setTyped] = useState(['', ''])
    change = setTyped
    // Set during the render, before the effects of `useFormBack` run, and once only.
    setOptions ??= jest.spyOn(use(NavigationContext)!, 'setOptions')
    useFormBack({ typed: typed[0], isSent: false })
    useFormBack({ typed: typed[1], isSent: false })
    return null
  }
  renderRouter({ index: Forms })
  const swipes = (typed: string[]) => {
    act(() => change(typed))
    return setOptions?.mock.lastCall[0].gestureEnabled
  }
  expect(swipes(['Кофе', 'Чай'])).toBe(false)
  // The second form's cleanup finds the first still filled on the same screen, so the swipe stays
  // off; with the last one emptied it comes back.
  expect(swipes(['Кофе', ''])).toBe(false)
  expect(swipes(['', ''])).toBe(true)
})

test('a form beneath is asked about only when it closes, too', async () => {
  openForm({ typed: '', isSent: false })({ typed: 'Кофе' })
  act(() => router.push('/feed'))
  await act(async () => openTabs())
  expect(askUser).toHaveBeenCalledTimes(1)
  // Only `/feed` closes here and the form stays open, so the count remains at the one question
  // that `openTabs` raised.
  await act(async () => goBack())
  expect(askUser).toHaveBeenCalledTimes(1)
  expect(screen).toHavePathname('/create')
})

describe('while the question stands', () => {
  async function askAndAnswer(meanwhile: (change: ReturnType<typeof openForm>) => void) {
    const change = openForm({ typed: '', isSent: false })
    change({ typed: 'Кофе' })
    let answer = (_isGivenUp: boolean) => {}
    // The promise hands over its `resolve` at once but stays pending, which leaves room for
    // `meanwhile` between the question and the yes.
    jest.mocked(askUser).mockReturnValue(new Promise(resolve => (answer = resolve)))
    await act(async () => void goBack())
    meanwhile(change)
    await act(async () => answer(true))
  }

  test('a form that has closed itself takes no other screen with it', async () => {
    await askAndAnswer(change => {
      change({ typed: 'Кофе', isSent: true })
      act(() => router.replace('/feed'))
    })
    expect(screen).toHavePathname('/feed')
  })

  test('one that was saved and is still open closes with the answer', async () => {
    // Back at the opening '' the form no longer counts as filled, yet it is the same open screen,
    // so the yes still closes it.
    await askAndAnswer(change => change({ typed: '' }))
    expect(screen).toHavePathname('/')
  })
})
