/*
 * Tests the player, the playlist and the sync together, with expo-audio, the voicing and the
 * service's sync calls replaced by mocks. A test starts posts through listenNews, then plays the
 * part of the sound by calling report on the newest fake player, and checks the playback state,
 * the stored progress and the calls made. Time is faked, so pushes and waits happen when settle
 * moves the clock. The modules keep their state between tests, which is why each one begins with a
 * device wipe.
 */
import type { AudioStatus } from 'expo-audio'

import { wipeDevice } from '@/lib/account/deviceWipe'
import { ReadableError } from '@/lib/client/problems'
import { DAY_MS } from '@/lib/durations'
import type { NewsQueueSnapshot } from '@/lib/records'
import { cacheGet, cacheKeys, cacheSet } from '@/lib/storage/cache'

import { pauseNews, playFromQueue, skipNews, stopNews } from './engine'
import { getNewsAudio, IDLE } from './playback'
import { clearQueue, listenNews, moveInQueue, removeFromQueue } from './playlist'
import { getNewsProgress } from './progress'
import { getNewsQueue, nextInQueue, queueItem } from './queue'
import { type PostListen, setNewsListenSync, setNewsUrlResolver } from './remote'
import { syncListens } from './sync'

class FakePlayer {
  released = false
  play = jest.fn()
  pause = jest.fn()
  setActiveForLockScreen = jest.fn()
  seekTo = jest.fn(async (_seconds: number) => {})
  release = () => (this.released = true)
  report: (status: Partial<AudioStatus>) => void = () => {}
  addListener(_event: string, listener: (status: Partial<AudioStatus>) => void) {
    // The defaults describe a loaded sound that plays, 200 s long, so a test names just what
    // differs: currentTime 110 means 90 s left.
    this.report = status => listener({ isLoaded: true, playing: true, duration: 200, ...status })
    return { remove: () => {} }
  }
  constructor(readonly url: string) {}
}

const mockPlayers: FakePlayer[] = []
/**
 * push returns the new length, so one less is the index of the player just added. The mock prefix
 * lets the hoisted jest.mock factory refer to these names.
 */
const mockOpen = (url: string) => mockPlayers[mockPlayers.push(new FakePlayer(url)) - 1]
jest.mock('expo-audio', () => ({
  setAudioModeAsync: async () => {},
  createAudioPlayer: ({ uri }: { uri: string }) => mockOpen(uri),
}))

const voice = jest.fn<Promise<string>, [string]>()
const sync = { push: jest.fn(), pull: jest.fn(), pushQueue: jest.fn(), pullQueue: jest.fn() }
setNewsUrlResolver(voice)
setNewsListenSync(sync)

const settle = (ms = 0) => jest.advanceTimersByTimeAsync(ms)
const player = () => mockPlayers.at(-1)!
/**
 * Counts players not yet released, so a paused one, or an ended one that still holds the lock
 * screen, is listed too.
 */
const sounding = () => mockPlayers.filter(({ released }) => !released).map(({ url }) => url)
const order = () => getNewsQueue().map(({ id }) => id)
const meta = (id: string) => ({ title: id, source: 'Hi-Fi' })
const listenTo = (id: string) => listenNews(id, meta(id))

/**
 * The first post starts and the others join the playlist behind it; the report then puts the first
 * at 10 s of 200.
 */
async function startWith(...ids: string[]): Promise<void> {
  for (const id of ids) await listenTo(id)
  player().report({ currentTime: 10 })
}

const storeProgress = (progress: Record<string, object>) =>
  cacheSet(
    'newsProgress',
    Object.fromEntries(
      Object.entries(progress).map(([id, own]) => [id, { position: 0, duration: 200, done: false, at: 1, ...own }]),
    ),
  )

/**
 * Holds the next voicing until the returned function is called with a url. That function looks up
 * end when called, since the resolver isn't there before voice has been asked.
 */
function holdVoicing(): (url: string) => void {
  let end = (_url: string) => {}
  voice.mockImplementationOnce(() => new Promise(resolve => (end = resolve)))
  return url => end(url)
}

// The wipe comes before the mocks are reset, so the calls it causes and the players it releases
// don't count in the test.
beforeEach(async () => {
  jest.useFakeTimers()
  await wipeDevice()
  mockPlayers.length = 0
  voice.mockReset().mockImplementation(async id => `${id}.mp3`)
  for (const call of Object.values(sync)) call.mockReset().mockResolvedValue(null)
  // An answer of null from pullQueue means that the service has no playlist, whereas pull must
  // give a list.
  sync.pull.mockResolvedValue([])
})

afterEach(() => jest.useRealTimers())

describe('the engine', () => {
  // A start within the first 2 s is not worth resuming, 2.5 s is, and a finished post begins anew
  // whatever its position.
  test.each([
    [{ position: 2 }, 0],
    [{ position: 2.5 }, 2.5],
    [{ position: 80, done: true }, 0],
  ])('starts a post stored as %j at %d', async (saved, position) => {
    await storeProgress({ a: saved })
    await listenTo('a')
    expect(getNewsAudio()).toMatchObject({ position, duration: 200, buffering: true })
  })

  // The first report has no duration and starts no jump. The second starts it, and the third
  // arrives while it runs: it must neither seek again nor store 0.4 over the saved 75.
  test('keeps the saved position until the jump there is over', async () => {
    await storeProgress({ a: { position: 75 } })
    await listenTo('a')
    player().report({ currentTime: 0, duration: 0 })
    expect(player().seekTo).not.toHaveBeenCalled()
    player().report({ currentTime: 0, playing: false })
    player().report({ currentTime: 0.4 })
    expect(player().seekTo.mock.calls).toEqual([[75, 0, 0]])
    expect([getNewsAudio().position, getNewsProgress('a')?.position]).toEqual([75, 75])
    expect(sync.push).not.toHaveBeenCalled()
    // Lets the promise of seekTo resolve, after which reports are believed again.
    await settle()
    player().report({ currentTime: 75.5 })
    expect(getNewsProgress('a')?.position).toBe(75.5)
  })

  // With 3 s left a post counts as heard and its position returns to 0; with 3.5 s left it can
  // still be resumed.
  test.each([
    [197, { position: 0, done: true }],
    [196.5, { position: 196.5, done: false }],
  ])('stopping at %d of 200 stores %j', async (currentTime, heard) => {
    await startWith('a')
    player().report({ currentTime })
    stopNews()
    expect(await cacheGet('newsProgress')).toMatchObject({ a: heard })
  })

  // The report at 14,999 ms comes 1 ms too early and is not pushed. The pause at 25.1 goes out at
  // once although 25 was pushed just before.
  test('pushes a listen every 15 s, and at once at a pause', async () => {
    await startWith('a')
    await settle(14_999)
    player().report({ currentTime: 24 })
    await settle(1)
    player().report({ currentTime: 25 })
    expect(await listenTo('a')).toBe('paused')
    player().report({ currentTime: 25.1, playing: false })
    expect(sync.push.mock.calls.map(([, { position }]) => position)).toEqual([10, 25, 25.1])
  })

  // From 10 s the first skip would reach -5 and is held at 0, the last would reach 530 and is held
  // at 200. Each skip counts from the state that the one before has set, with no report in
  // between.
  test('skips stay within the post', async () => {
    await startWith('a')
    for (const seconds of [-15, 15, 15, 500]) skipNews(seconds)
    expect(player().seekTo.mock.calls.map(([seconds]) => seconds)).toEqual([0, 15, 30, 200])
  })

  // At 109 s there are 91 s left, one too many to prepare the next item; at 110 s it is asked for.
  // That try fails and 111 s doesn't repeat it, but c still plays when a ends. The heard b is
  // passed over.
  test('prepares the next unheard item once, plays it at the end, and rests when all is heard', async () => {
    await storeProgress({ b: { done: true } })
    await startWith('a', 'b', 'c')
    player().report({ currentTime: 109 })
    expect(voice).toHaveBeenCalledTimes(1)
    voice.mockRejectedValueOnce(new Error())
    for (const currentTime of [110, 111]) {
      player().report({ currentTime })
      await settle()
    }
    expect(voice.mock.calls).toEqual([['a'], ['c']])
    player().report({ didJustFinish: true })
    await settle()
    player().report({ currentTime: 0 })
    expect(sounding()).toEqual(['c.mp3'])
    player().report({ didJustFinish: true })
    await settle()
    expect(getNewsAudio()).toEqual(IDLE)
  })

  // The ended sound is kept while its follower reports that it is not loaded, and freed by the
  // first loaded report.
  test('the lock screen is not given up between two posts, but after the last', async () => {
    await startWith('a', 'b')
    const first = player()
    first.report({ didJustFinish: true })
    await settle()
    player().report({ isLoaded: false })
    expect(first.released).toBe(false)
    player().report({ currentTime: 0 })
    expect(first.released).toBe(true)
    expect(first.setActiveForLockScreen).not.toHaveBeenCalledWith(false)
    player().report({ didJustFinish: true })
    expect(player().setActiveForLockScreen).toHaveBeenLastCalledWith(false)
  })

  // A plain Error stops the run at b instead of passing on to c. In the second half c is still
  // being voiced when the stop comes, so the ended b is all there is to free.
  test('an ended post is freed when its follower can’t be voiced, or is stopped before it sounds', async () => {
    await startWith('a', 'b', 'c')
    voice.mockRejectedValueOnce(new Error())
    player().report({ didJustFinish: true })
    await settle()
    expect(sounding()).toEqual([])

    await playFromQueue('b')
    holdVoicing()
    player().report({ didJustFinish: true })
    await settle()
    stopNews()
    expect(sounding()).toEqual([])
  })

  // At 110 s the refusal comes with the early preparation, at 50 s not until the first post has
  // ended. Either way b is asked for once and c follows, with the ended sound held in between.
  test.each([
    ['before', 110],
    ['only at', 50],
  ])('a post that turns out to be unvoiceable %s its turn is passed over', async (_when, currentTime) => {
    await startWith('a', 'b', 'c')
    const first = player()
    voice.mockRejectedValueOnce(new ReadableError('Нечего читать'))
    first.report({ currentTime })
    await settle()
    first.report({ didJustFinish: true })
    await settle()
    expect(first.released).toBe(false)
    player().report({ currentTime: 0 })
    expect(sounding()).toEqual(['c.mp3'])
    player().report({ didJustFinish: true })
    await settle()
    expect([getNewsAudio(), voice.mock.calls]).toEqual([IDLE, [['a'], ['b'], ['c']]])
  })

  // The url of b arrives when c is already the wanted post, so it opens no player. Repeated starts
  // of one post lead to a single voicing and a single player.
  test('of overlapping starts only the latest sounds', async () => {
    await startWith('a', 'b', 'c')
    const endVoicing = holdVoicing()
    const starts = ['b', 'b', 'c', 'c'].map(playFromQueue)
    await settle()
    endVoicing('b.mp3')
    await Promise.all(starts)
    expect(sounding()).toEqual(['c.mp3'])
    expect(voice.mock.calls).toEqual([['a'], ['b'], ['c']])
  })

  test('a failed job leaves its reason on the item and the player idle', async () => {
    voice.mockRejectedValueOnce(new ReadableError('Нечего читать'))
    await expect(listenTo('a')).rejects.toThrow('Нечего читать')
    expect(queueItem('a')).toMatchObject({ status: 'failed', error: 'Нечего читать' })
    expect(getNewsAudio()).toEqual(IDLE)
  })

  // The given url is used at first. The failure marks the item, so the same url is not taken again
  // and the voicing supplies a.mp3; the saved 75 s survive because giving up stores nothing.
  test('a broken file keeps the progress, and the next try asks the service', async () => {
    await storeProgress({ a: { position: 75 } })
    await listenNews('a', meta('a'), 'broken.mp3')
    player().report({ error: 'Source error' })
    expect([getNewsAudio(), getNewsProgress('a')?.position, queueItem('a')?.status]).toEqual([IDLE, 75, 'failed'])
    await listenNews('a', meta('a'), 'broken.mp3')
    expect(sounding()).toEqual(['a.mp3'])
  })
})

describe('the playlist', () => {
  // After c comes d, which is heard, so the search wraps round to a.
  test('the next item is searched from the top after the end', async () => {
    await storeProgress({ d: { done: true } })
    await startWith('a', 'b', 'c', 'd')
    expect([null, 'a', 'c'].map(id => nextInQueue(id)?.id)).toEqual(['a', 'b', 'a'])
  })

  // Removal takes the direct follower, unlike the end of a post, which passes heard ones over.
  test('removing the playing item starts its follower, even a heard one; removing a paused one starts nothing', async () => {
    await storeProgress({ b: { done: true } })
    await startWith('a', 'b', 'c')
    removeFromQueue('a')
    await settle()
    expect(sounding()).toEqual(['b.mp3'])
    player().report({ currentTime: 1 })
    pauseNews()
    removeFromQueue('b')
    await settle()
    expect([sounding(), order()]).toEqual([[], ['c']])
  })

  // The first push covers the three additions and the move of c. In the order a, c, b, moving a up
  // or b down changes nothing and sends nothing.
  test('a burst of edits is pushed once, a move beyond the ends not at all', async () => {
    await startWith('a', 'b', 'c')
    moveInQueue('c', -1)
    await settle(1000)
    moveInQueue('a', -1)
    moveInQueue('b', 1)
    await settle(1000)
    clearQueue()
    await settle(1000)
    const pushed = sync.pushQueue.mock.calls.map(([{ items }]: [NewsQueueSnapshot]) => items.map(({ id }) => id))
    expect(pushed).toEqual([['a', 'c', 'b'], []])
  })
})

describe('a sync', () => {
  // A negative agoMs puts the listen in the future, which makes it newer than anything stored by
  // now.
  const listen = (id: string, agoMs = 60_000): PostListen => ({
    id,
    ...meta(id),
    position: 40,
    duration: 200,
    done: false,
    heardAt: Date.now() - agoMs,
  })

  async function pausedLongAgo(): Promise<void> {
    await startWith('a')
    player().report({ currentTime: 10, playing: false })
    // Ten days on, listens from a minute and from eight days ago are both newer than the local
    // one.
    await settle(10 * DAY_MS)
    sync.push.mockClear()
    sync.pushQueue.mockClear()
  }

  // The faked clock stands still, so the first snapshot is as old as the local change and is
  // refused; one millisecond more makes it newer.
  test('takes a newer playlist only, and keeps the loaded post at its head', async () => {
    await startWith('a')
    const items = [{ id: 'x', ...meta('x') }]
    sync.pullQueue.mockResolvedValue({ items, changedAt: Date.now() })
    await syncListens()
    expect(order()).toEqual(['a'])
    sync.pullQueue.mockResolvedValue({ items, changedAt: Date.now() + 1 })
    await syncListens()
    expect(order()).toEqual(['a', 'x'])
  })

  test('gives its playlist to a service that has none, but not to one that failed', async () => {
    await pausedLongAgo()
    sync.pullQueue.mockRejectedValueOnce(new Error())
    await syncListens()
    expect(sync.pushQueue).not.toHaveBeenCalled()
    await syncListens()
    expect(sync.pushQueue).toHaveBeenCalledTimes(1)
  })

  // A recent listen from elsewhere goes to the head of the playlist and unloads the paused post;
  // one from eight days ago changes neither.
  test.each([
    ['a minute', 60_000, ['x', 'a'], []],
    ['eight days', 8 * DAY_MS, ['a'], ['a.mp3']],
  ])('a post left elsewhere %s ago', async (_when, agoMs, playlist, loaded) => {
    await pausedLongAgo()
    sync.pullQueue.mockRejectedValue(new Error())
    sync.pull.mockResolvedValue([listen('x', agoMs)])
    await syncListens()
    await settle(1000)
    expect([order(), sounding()]).toEqual([playlist, loaded])
    expect(sync.pushQueue).not.toHaveBeenCalled()
  })

  // The paused player reports the place it was moved to. As that equals the stored 40 s and
  // nothing plays, it is not taken for a new listen.
  test('moves the paused post to where it was left elsewhere, and does not push that back', async () => {
    await pausedLongAgo()
    sync.pull.mockResolvedValue([listen('a')])
    await syncListens()
    expect(player().seekTo).toHaveBeenCalledWith(40, 0, 0)
    player().report({ currentTime: 40, playing: false })
    expect(sync.push).not.toHaveBeenCalled()
  })

  // Both listens are newer than the local ones, yet a keeps its 10 s because it is playing. The
  // progress of x is stored, but x doesn't enter the playlist.
  test('leaves the playing post alone', async () => {
    await startWith('a')
    sync.pull.mockResolvedValue([listen('a', -1), listen('x', -1)])
    await syncListens()
    expect([getNewsProgress('a')?.position, getNewsProgress('x')?.position, order()]).toEqual([10, 40, ['a']])
  })

  test('the end of the session silences the player, and work under way leaves nothing', async () => {
    await startWith('a', 'b')
    const endVoicing = holdVoicing()
    // With 50 s left this begins the held voicing of b, so the wipe meets both that and a sync
    // whose answer is 100 ms away.
    player().report({ currentTime: 150 })
    sync.pull.mockReturnValue(new Promise(resolve => setTimeout(resolve, 100, [listen('x')])))
    void syncListens()
    sync.push.mockClear()

    await wipeDevice()
    endVoicing('b.mp3')
    player().report({ currentTime: 151, playing: false })
    await settle(2000)
    expect([sounding(), order(), getNewsProgress('a'), await cacheKeys()]).toEqual([[], [], null, []])
    expect(sync.push).not.toHaveBeenCalled()
    expect(sync.pushQueue).not.toHaveBeenCalled()
  })
})
