/**
 * The app's one player of news: starts a post where it was left, follows the sound's reports, and goes on to the
 * playlist's next item. The post in the playback state is the wanted one: a start that finds another there gives up.
 */
import { onDeviceWipe, watchSession } from '@/lib/account/deviceWipe'
import { CHECK_CONNECTION, notifyFailure, ReadableError } from '@/lib/client/problems'
import { loadAudio, type Sound, type SoundReport, type Speaker } from '@/lib/device/audio/sound'
import { signMedia } from '@/lib/storage/mediaCache'
import { notify } from '@/ui/toast/toast'

import { emit, getNewsAudio, IDLE, type NewsAudioState, type NewsMeta } from './playback'
import { ensureProgress, getNewsProgress, type Heard, isResumable, putProgress } from './progress'
import { ensureQueue, nextInQueue, patchItem, queueItem } from './queue'
import { prepareNext, resolveUrl } from './voicing'

export const SKIP_SEC = 15
const DONE_MARGIN_SEC = 3
const PREFETCH_LEAD_SEC = 90
const SAME_PLACE_SEC = 0.5

export const LISTEN_FAILED = 'Не удалось прослушать'
/** The player can't tell a broken file from a lost connection. */
const NOT_LOADED = 'Запись не загрузилась'

interface Track {
  id: string
  meta: NewsMeta
  sound: Sound
  /** How far the jump to the saved position is. Until it is over, the reports tell of the file's beginning. */
  jump: 'due' | 'running' | 'over'
  /** By the last report; the state shows a pause before that. */
  wasPlaying: boolean
  isNextPrepared: boolean
}

let track: Track | undefined

/**
 * The sound that has just ended holds the lock screen until the next one is loaded. Android lets no app in the
 * background take it anew, and silences one without it after a few minutes.
 */
let ended: Sound | undefined

function releaseEnded(): void {
  ended?.release()
  ended = undefined
}

const change = (fields: Partial<NewsAudioState>): void => emit({ ...getNewsAudio(), ...fields })

/** Frees the player and goes idle, storing nothing. */
export function release(): void {
  releaseEnded()
  track?.sound.release()
  track = undefined
  emit(IDLE)
}

onDeviceWipe(release)

export const notifyListenFailure = (error: unknown): void => notifyFailure(LISTEN_FAILED, error)

/** The post is in the player, not just being prepared. */
export const isLoaded = (id: string): boolean => track?.id === id

export function isNearEnd(): boolean {
  const { position, duration } = getNewsAudio()
  return duration > 0 && duration - position <= PREFETCH_LEAD_SEC
}

export function resumeNews(): void {
  try {
    track?.sound.play()
  } catch (error) {
    notifyListenFailure(error)
  }
}

export function pauseNews(): void {
  track?.sound.pause()
  if (getNewsAudio().id) change({ playing: false })
}

function snapshot(): Heard | null {
  const { position, duration } = getNewsAudio()
  const done = duration - position <= DONE_MARGIN_SEC
  return duration > 0 ? { position: done ? 0 : position, duration, done } : null
}

export function stopNews(): void {
  const heard = snapshot()
  if (track && heard) putProgress(track.id, heard, track.meta, { force: true })
  release()
}

export function seekNews(seconds: number): void {
  if (!track) return
  const position = Math.max(0, seconds)
  change({ position })
  if (track.jump !== 'due') void track.sound.seekTo(position)
}

export function skipNews(seconds: number): void {
  const { position, duration } = getNewsAudio()
  seekNews(Math.min(position + seconds, duration || Infinity))
}

/** Settles when the item plays or a later request has taken its place; rejects when it can't be started. */
export async function playFromQueue(id: string): Promise<void> {
  const isSameSession = watchSession()
  await ensureQueue()
  const item = queueItem(id)
  if (!item) return
  if (isLoaded(id)) return resumeNews()

  // Not without a track: that would free the ended sound too soon.
  if (track) stopNews()
  emit({ ...IDLE, id, meta: item.meta, buffering: true })
  const isWanted = () => isSameSession() && getNewsAudio().id === id
  try {
    const speaker = loadAudio()
    if (!speaker) throw new ReadableError('В этой сборке нет плеера — обновите приложение.')
    const [url] = await Promise.all([resolveUrl(item), ensureProgress(), speaker.ready])
    if (isWanted() && !track) playNews(speaker, id, url, item.meta)
  } catch (error) {
    // After a post that has ended the playlist goes on by itself.
    const next = ended && isWanted() && queueItem(id)?.isUnvoiceable && nextInQueue(id)
    if (next) return playFromQueue(next.id)
    if (isWanted()) release()
    if (isSameSession()) throw error
  }
}

function playNews(speaker: Speaker, id: string, url: string, meta: NewsMeta): void {
  const saved = getNewsProgress(id)
  const position = saved && isResumable(saved) ? saved.position : 0
  const sound = speaker.open(url, { title: meta.title, artist: meta.source }, report => {
    if (track?.sound === sound) follow(track, report)
  })
  track = { id, meta, sound, jump: position > 0 ? 'due' : 'over', wasPlaying: false, isNextPrepared: false }
  change({ position, duration: saved?.duration ?? 0 })
  sound.play()
  // The lock screen fetches the picture without our token.
  void signMedia(meta.artworkUrl).then(link => link && track?.sound === sound && sound.showArtwork(link))
}

function follow(current: Track, report: SoundReport): void {
  if (report.loaded || report.finished) releaseEnded()
  if (report.failed) giveUp(current)
  else if (report.finished) finish(current, report)
  else if (current.jump === 'over') advance(current, report)
  else awaitJump(current, report)
  current.wasPlaying = report.playing
}

function giveUp({ id }: Track): void {
  release()
  patchItem(id, { status: 'failed', url: undefined, error: NOT_LOADED })
  notify(LISTEN_FAILED, `${NOT_LOADED}. ${CHECK_CONNECTION}`)
}

function finish({ id, meta, sound }: Track, report: SoundReport): void {
  const duration = report.duration || getNewsAudio().duration
  putProgress(id, { position: 0, duration, done: true }, meta, { force: true })
  const next = nextInQueue(id)
  if (!next) return release()
  sound.pause()
  ended = sound
  track = undefined
  emit(IDLE)
  playFromQueue(next.id).catch(() => {})
}

function awaitJump(current: Track, { loaded, playing, buffering, duration }: SoundReport): void {
  change({ playing, buffering, ...(loaded && { duration }) })
  if (!loaded || current.jump !== 'due') return
  current.jump = 'running'
  void current.sound.seekTo(getNewsAudio().position).then(() => (current.jump = 'over'))
}

function advance(current: Track, { playing, buffering, position, duration }: SoundReport): void {
  const { id, meta } = current
  change({ playing, buffering, position, duration })
  if (isNearEnd() && !current.isNextPrepared) {
    current.isNextPrepared = true
    prepareNext(id)
  }
  // A paused player that was moved to another device's position reports it too. Stored as new, it would go back and forth.
  const saved = getNewsProgress(id)
  const standsStill = !playing && !current.wasPlaying && saved && Math.abs(saved.position - position) < SAME_PLACE_SEC
  if (duration > 0 && !standsStill) putProgress(id, { position, duration, done: false }, meta, { force: !playing })
}
