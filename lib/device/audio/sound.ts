/** A sound file that goes on in the background, with controls on the lock screen. */
import { isPlaying, startPlaying } from './playing'

const PLAYER = {
  updateInterval: 500,
  // Otherwise an iPhone gives the speaker up 100 ms after a sound has ended or paused, unless another is heard by then.
  // The next one is still loading, and would be stopped.
  keepAudioSessionActive: true,
}

const MODE = {
  playsInSilentMode: true,
  shouldPlayInBackground: true,
  interruptionMode: 'doNotMix',
  allowsRecording: false,
  shouldRouteThroughEarpiece: false,
} as const

/** Times are seconds with fractions. */
export interface SoundReport {
  /** The file is open and its length is known. */
  loaded: boolean
  playing: boolean
  buffering: boolean
  position: number
  duration: number
  finished: boolean
  /** The file can't be played. */
  failed: boolean
}

export interface Sound {
  /** Throws when the system keeps the speaker to itself, as during a call. */
  play: () => void
  pause: () => void
  /** Never rejects. */
  seekTo: (seconds: number) => Promise<void>
  showArtwork: (url: string) => void
  /** No report comes after it. */
  release: () => void
}

interface Caption {
  title: string
  artist: string
}

export interface Speaker {
  /** Settles when sounds may be opened; never rejects. */
  ready: Promise<void>
  open: (url: string, caption: Caption, onReport: (report: SoundReport) => void) => Sound
}

type ExpoAudio = typeof import('expo-audio')

function attempt(step: () => void): void {
  try {
    step()
  } catch {}
}

/** The lock screen belongs to the sound that was opened last. */
let lastOpened: object | undefined

function openSound(audio: ExpoAudio, ...[url, caption, onReport]: Parameters<Speaker['open']>): Sound {
  const player = audio.createAudioPlayer({ uri: url }, PLAYER)
  lastOpened = player
  const reports = player.addListener('playbackStatusUpdate', status => {
    // A browser calls every file loaded, even one that it is about to refuse.
    const loaded = status.isLoaded && status.duration > 0
    onReport({
      loaded,
      playing: isPlaying(player, status),
      buffering: status.isBuffering || !loaded,
      position: status.currentTime || 0,
      duration: status.duration || 0,
      finished: status.didJustFinish,
      failed: !!status.error,
    })
  })
  attempt(() =>
    player.setActiveForLockScreen(true, caption, {
      showSeekForward: true,
      showSeekBackward: true,
      isLiveStream: false,
    }),
  )
  return {
    play: () => startPlaying(player),
    pause: () => player.pause(),
    // Without the tolerances an iPhone may land anywhere.
    seekTo: seconds => player.seekTo(seconds, 0, 0).catch(() => {}),
    showArtwork: artworkUrl => attempt(() => player.updateLockScreenMetadata({ ...caption, artworkUrl })),
    release() {
      reports.remove()
      attempt(() => player.pause())
      // Only the latest sound may: an iPhone clears the controls whoever holds them. Not by `clearLockScreenControls`:
      // Android would repeat that when it frees the player, and clear those of the next sound.
      if (lastOpened === player) attempt(() => player.setActiveForLockScreen(false))
      // On a phone `remove` only strikes the player off a list; `release` frees it.
      attempt(() => player.remove())
      attempt(() => player.release())
    },
  }
}

let speaker: Speaker | undefined

/** Loads the package on first need; null in a build without it. */
export function loadAudio(): Speaker | null {
  try {
    // eslint-disable-next-line @typescript-eslint/no-require-imports
    const audio: ExpoAudio = require('expo-audio')
    return (speaker ??= {
      ready: audio.setAudioModeAsync(MODE).catch(() => {}),
      open: (...sound) => openSound(audio, ...sound),
    })
  } catch {
    return null
  }
}
