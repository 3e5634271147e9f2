/** What the one player is doing. Only the engine changes it. */
import { createStore, useStore, useStorePart } from '@/lib/async/store'

/** What the player shows of a post. */
export interface NewsMeta {
  title: string
  /** The newsletter's name. */
  source: string
  artworkUrl?: string
}

export interface NewsAudioState {
  /** The post that is loaded or being prepared. */
  id: string | null
  meta: NewsMeta | null
  playing: boolean
  buffering: boolean
  /** Seconds with fractions. */
  position: number
  /** 0 while it is not known. */
  duration: number
}

export const IDLE: NewsAudioState = { id: null, meta: null, playing: false, buffering: false, position: 0, duration: 0 }

const playback = createStore(IDLE)

export const emit = playback.set
export const getNewsAudio = playback.get
/** Calls at every report of the sound, too: twice a second while something plays. */
export const watchNewsAudio = playback.watch

/** Redraws twice a second while something plays. */
export const useNewsAudio = (): NewsAudioState => useStore(playback)

/** The state while the player holds this post, else null: other posts' cards are not redrawn. */
export const useAudioOf = (id: string): NewsAudioState | null =>
  useStorePart(playback, audio => (audio.id === id ? audio : null))

export const useHasAudio = (): boolean => useStorePart(playback, audio => audio.id !== null)

export const isBusy = ({ buffering, playing }: NewsAudioState): boolean => buffering && !playing
