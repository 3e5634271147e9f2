import '@/test/reanimated'

import { act, screen } from '@testing-library/react-native'
import { router, Stack } from 'expo-router'
import { renderRouter } from 'expo-router/testing-library'
import { useState } from 'react'

import { askUser } from '@/lib/device/dialogs/askUser'
import { Blank } from '@/test/openApp'

import { closeScreens, goBack } from '../screen/goBack'
import { useSaveForm } from './useSaveForm'

jest.mock('@/lib/device/dialogs/askUser')

test('a form that is saved behind another screen closes on the way back, and closes no other', async () => {
  let save = async () => {}
  function Form() {
    save = useSaveForm({ typed: '', check: () => true, send: async () => {} }).save
    return null
  }
  renderRouter({ _layout: () => <Stack />, index: Blank, create: Form, chat: Blank })
  act(() => router.push('/create'))
  act(() => router.push('/chat'))
  await act(() => save())
  expect(screen).toHavePathname('/chat')
  act(() => router.back())
  expect(screen).toHavePathname('/')
})

describe('a filled form', () => {
  const send = jest.fn(async () => {})
  let type = (_text: string) => {}
  let save = async () => {}
  let arrive = (_photos: object) => {}
  const whenUploaded = () => new Promise<object>(resolve => (arrive = resolve))
  function Form() {
    const [typed, setTyped] = useState('')
    type = setTyped
    save = useSaveForm({ typed, check: () => true, whenUploaded, send }).save
    return null
  }

  beforeEach(() => {
    send.mockClear()
    jest.mocked(askUser).mockResolvedValue(true)
    renderRouter({ _layout: () => <Stack />, index: Blank, create: Form })
    act(() => router.push('/create'))
    act(() => type('Кофе'))
  })

  test.each([
    ['is sent, though a link above it has closed it', () => router.dismissTo('/'), 1],
    ['is not sent once its user has given it up', goBack, 0],
  ])('that waits for its photos %s', async (_name, leave, sent) => {
    act(() => void save())
    await act(async () => leave())
    expect(screen).toHavePathname('/')
    await act(async () => arrive({}))
    expect(send).toHaveBeenCalledTimes(sent)
  })

  test('can still be saved by a user who has given it up, but found it open on the way back', async () => {
    await act(() => closeScreens(() => router.push('/')))
    act(() => router.back())
    act(() => void save())
    await act(async () => arrive({}))
    expect(send).toHaveBeenCalledTimes(1)
  })
})
