/*
 * Checks when `useLoad` asks its service and which answer ends up on the screen. The first tests
 * run the hook alone through `open` and settle its calls by number, so that answers can come late,
 * out of order or not at all. Where leaving a screen and coming back matters, a small router with
 * a bill or news screen and a login screen is rendered instead, and the loads are counted after
 * each step. Changes to records are played by beginning a write and calling the function that ends
 * it.
 */
import { act, renderHook } from '@testing-library/react-native'
import { router, Stack } from 'expo-router'
import { renderRouter } from 'expo-router/testing-library'

import { beginWrite } from '../client/changes'
import { setAppState } from '@/test/comings'
import { heldCalls } from '@/test/heldCalls'

import { type LoadOptions, useLoad } from './useLoad'

/**
 * `id` is the only part that goes into the key; the rest is passed on as options. Without an `id`
 * the key still has one entry, which is undefined.
 */
type Props = LoadOptions<string> & { id?: string }

function open(initialProps: Props = {}) {
  const service = heldCalls<string>()
  const { result, rerender } = renderHook(({ id, ...options }: Props) => useLoad(service.call, [id], options), {
    initialProps,
  })
  // `void` keeps `act` from waiting for the load, which stays open until the test answers it.
  return { ...service, rerender, shown: () => result.current, reload: () => act(() => void result.current.reload()) }
}

afterEach(() => jest.useRealTimers())

test('the latest answer wins, and stays when a later load fails', async () => {
  const onLoaded = jest.fn()
  const { shown, reload, answer, fail } = open({ onLoaded })
  // Call 0 is still open here, so two loads are under way, and the later one is answered first.
  // The answer to call 0 is passed over: it neither shows nor reaches `onLoaded`. The failure of
  // call 2 only adds an error beside the data.
  reload()
  await answer(1, 'new')
  await answer(0, 'old')
  reload()
  await fail(2)
  expect(shown()).toMatchObject({ state: 'ready', data: 'new', error: expect.any(Error) })
  expect(onLoaded.mock.calls).toEqual([['new']])
})

test('what a load could not bring is asked for again by itself, until it comes', async () => {
  // Has to come before the hook is opened, so that the timers of its retries are fake ones too.
  jest.useFakeTimers()
  const { call, shown, reload, answer, fail } = open()
  const wait = () => act(() => jest.advanceTimersByTimeAsync(30_000))
  await fail(0)
  await wait()
  // Calls 1 and 3 are made by the hook itself after a failure; the test asks only for call 2. The
  // last wait shows that the asking ends with an answer: 0 to 3 make four calls.
  await answer(1, 'Пойду')
  reload()
  await fail(2)
  await wait()
  await answer(3, 'Вы идёте')
  await wait()
  expect(shown().data).toBe('Вы идёте')
  expect(call).toHaveBeenCalledTimes(4)
})

test('a retry shows loading again', async () => {
  const { shown, answer, fail } = open()
  await fail(0)
  expect(shown().state).toBe('failed')
  // Unlike `reload`, which would leave what is shown in place, `retry` goes back to the loading
  // state.
  act(() => void shown().retry())
  expect(shown().state).toBe('loading')
  await answer(1, 'bill')
  expect(shown().data).toBe('bill')
})

test('nothing of one key reaches the next; a part of a page stays while it follows its record', async () => {
  const { shown, rerender, reload, answer } = open({ id: 'a' })
  await answer(0, 'a')
  const former = shown()
  // Leaves call 1 open for key «a» while the key changes to «b», which makes call 2. Both the late
  // answer and the edit through the former `set` belong to the loader of «a», so «b» goes on
  // loading.
  reload()
  rerender({ id: 'b' })
  await answer(1, 'late a')
  act(() => former.set('edited a'))
  expect(shown().state).toBe('loading')

  await answer(2, 'b')
  // Only `follows` changes and the key does not, so the same loader makes call 3 and «b» stays
  // until it is answered.
  rerender({ id: 'b', follows: 1 })
  expect(shown().data).toBe('b')
  await answer(3, 'new b')
  expect(shown().data).toBe('new b')
})

test('an answer from before an edit does not undo it', async () => {
  const { shown, reload, answer } = open()
  await answer(0, 'bill')
  reload()
  // The edit drops call 1, which is under way. Its answer would otherwise put the unpaid bill
  // back.
  act(() => shown().update(bill => `paid ${bill}`))
  await answer(1, 'bill')
  expect(shown().data).toBe('paid bill')
})

test('a part of the answer shows only while there is nothing else', async () => {
  const { call, shown, reload, answer } = open()
  // The second argument of each call is the function through which a load hands over a part before
  // the whole is there.
  const showPart = (turn: number) => act(() => (call.mock.calls[turn]![1] as (part: string) => void)('part'))
  showPart(0)
  expect(shown().data).toBe('part')
  await answer(0, 'whole')
  reload()
  showPart(1)
  expect(shown().data).toBe('whole')
})

test('a stored copy shows until the service answers, and never after', async () => {
  const cache = heldCalls<string>()
  const early = open({ stored: cache.call })
  await cache.answer(0, 'stored')
  expect(early.shown().data).toBe('stored')

  // Both hooks share one cache, so the second one's reading of it is call 1. Here the service is
  // quicker, and the stored copy that comes after it is ignored.
  const late = open({ stored: cache.call })
  await late.answer(0, 'fresh')
  await cache.answer(1, 'stored')
  expect(late.shown().data).toBe('fresh')
})

test('asks for nothing until it is enabled', () => {
  const { call, rerender, reload } = open({ enabled: false })
  // Even an explicit `reload` asks for nothing while the hook is disabled, and it isn't made up
  // for later: enabling leads to one call, not two.
  reload()
  expect(call).not.toHaveBeenCalled()
  rerender({ enabled: true })
  expect(call).toHaveBeenCalledTimes(1)
})

// The numbers are running totals. With a pace of 4000 ms, the 9000 ms after opening hold loads at
// 0, 4000 and 8000, which makes 3. The covered screen adds none, the return adds three, and coming
// back to the app adds one at once.
test.each<[LoadOptions<string>, opened: number, covered: number, back: number, resumed: number]>([
  [{}, 1, 1, 1, 1],
  [{ onFocus: true }, 1, 1, 2, 3],
  [{ onResume: true }, 1, 1, 1, 2],
  [{ everyMs: 4000 }, 3, 3, 6, 7],
])('with %j the loads number %i, %i, %i, %i', async (options, ...expected) => {
  const load = jest.fn(async () => 'bill')
  function Bill() {
    useLoad(load, [], options)
    return null
  }
  const loadsAfter = async (step: () => void, ms = 9000) => {
    await act(async () => step())
    await act(() => jest.advanceTimersByTimeAsync(ms))
    return load.mock.calls.length
  }
  renderRouter({ _layout: () => <Stack />, index: Bill, login: () => null })

  const opened = await loadsAfter(() => {})
  const covered = await loadsAfter(() => router.push('/login'))
  const back = await loadsAfter(() => router.back())
  // This total isn't kept, but a load made in the background would still raise the next one.
  await loadsAfter(() => setAppState('background'))
  // With 0 ms to wait, only a load that starts at once on the return is counted.
  const resumed = await loadsAfter(() => setAppState('active'), 0)
  expect([opened, covered, back, resumed]).toEqual(expected)
})

test('whoever is back in the app finds that loaded again which is shown by now', async () => {
  const { call, rerender, answer } = open({ id: 'a', onFocus: true })
  await answer(0, 'a')
  rerender({ id: 'b', onFocus: true })
  await answer(1, 'b')
  await act(async () => setAppState('background'))
  // Adds one call to the two first loads, for the key shown now; the loader of the former key
  // isn't asked again.
  await act(async () => setAppState('active'))
  expect(call).toHaveBeenCalledTimes(3)
})

test('a long list stays for whoever comes back to it, also when it could not be renewed', async () => {
  const load = jest.fn(() => Promise.reject<string>(new Error('offline')))
  function News() {
    // The stored copy makes the state ready although every load fails. With `once`, a ready screen
    // is left alone on the return, and failures aren't retried, so the first load remains the only
    // one.
    useLoad(load, [], { once: true, stored: async () => 'yesterday’s' })
    return null
  }
  renderRouter({ _layout: () => <Stack />, index: News, login: () => null })
  for (const step of [() => {}, () => router.push('/login'), () => router.back()]) await act(async () => step())
  expect(load).toHaveBeenCalledTimes(1)
})

describe('after a change', () => {
  // Begins a write and ends it at once, as if the service had answered without delay.
  const change = (path: string, method = 'POST') => act(async () => beginWrite({ method, path })())

  /** How often a bill was loaded in front, while another screen covers it, and after the return. */
  async function loadsAround(write: () => Promise<void>, options: LoadOptions<string> = {}) {
    const load = jest.fn(async () => 'bill')
    function Bill() {
      useLoad(load, ['7'], options)
      return null
    }
    renderRouter({ _layout: () => <Stack />, index: Bill, login: () => null })
    const loadsAfter = async (step: () => unknown) => {
      await act(async () => void (await step()))
      // A load set off by a change doesn't have to start within the same step; this millisecond
      // lets it begin before the count.
      await act(() => jest.advanceTimersByTimeAsync(1))
      return load.mock.calls.length
    }
    const loads = [await loadsAfter(write), await loadsAfter(() => router.push('/login'))]
    // The second write happens behind the login screen. Its own total isn't kept, so the last
    // number covers this write and the return together.
    await loadsAfter(write)
    return [...loads, await loadsAfter(() => router.back())]
  }

  // The key is «7», and the first load always counts as 1. A write below `/bills/7` gives 2, 2, 3:
  // one load at once, none for being covered, one by the time of the return. A write to `/bills/9`
  // gives 1, 1, 2 without options, since it counts only on the return, but 1, 1, 1 with `hears`,
  // which then decides alone.
  test.each<[string, string, string, LoadOptions<string>, number[]]>([
    ['of the record itself', 'POST', '/bills/7/participants/me/paid', {}, [2, 2, 3]],
    ['of what it hears of', 'PATCH', '/promises/1', { hears: ['promises'] }, [2, 2, 3]],
    ['of anything else then', 'POST', '/bills/9', { hears: ['promises'] }, [1, 1, 1]],
    ['of something else', 'POST', '/bills/9', {}, [1, 1, 2]],
    ['that deletes the record', 'DELETE', '/bills/7', {}, [1, 1, 2]],
    ['that no screen shows', 'POST', '/messages/7/receipts', {}, [1, 1, 1]],
    ['of it by somebody else', 'POST', '/notifications/activities/7', {}, [2, 2, 3]],
    ['of something else by somebody else', 'POST', '/notifications/activities/9', {}, [1, 1, 1]],
    ['while a form is open', 'POST', '/bills/7/participants/me/paid', { once: true }, [1, 1, 1]],
    ['that a long list hears of', 'POST', '/feed', { once: true, hears: ['feed'] }, [2, 2, 3]],
  ])('%s', async (_name, method, path, options, expected) => {
    expect(await loadsAround(() => change(path, method), options)).toEqual(expected)
  })

  test('that comes in the background, once the app is back', async () => {
    jest.useFakeTimers()
    const { call, answer } = open({ id: '7' })
    await answer(0, 'bill')
    // The change is remembered while the app is away: a whole second passes without a load, and
    // the return brings exactly one.
    setAppState('background')
    await change('/notifications/activities/7')
    await act(() => jest.advanceTimersByTimeAsync(1000))
    expect(call).toHaveBeenCalledTimes(1)
    setAppState('active')
    await act(() => jest.advanceTimersByTimeAsync(1))
    expect(call).toHaveBeenCalledTimes(2)
  })

  test('one load serves several changes, and the one that the caller asks for itself', async () => {
    jest.useFakeTimers()
    const { call, shown, answer } = open({ id: '7' })
    await answer(0, 'bill')
    // Both writes are begun before either ends. The end of the first loads nothing, as the other
    // is still under way and could make the answer outdated. The end of the second and the
    // caller's own `reload` then share one load.
    const ends = [beginWrite({ method: 'POST', path: '/bills/7' }), beginWrite({ method: 'POST', path: '/bills/7' })]
    ends[0]!()
    await act(() => jest.advanceTimersByTimeAsync(1))
    expect(call).toHaveBeenCalledTimes(1)
    ends[1]!()
    act(() => void shown().reload())
    await act(() => jest.advanceTimersByTimeAsync(1))
    expect(call).toHaveBeenCalledTimes(2)
  })
})
