import type { AudioPlayer, AudioStatus } from 'expo-audio'

/**
 * The package's `play` drops the browser's promise, so a broken file or an early pause would be an uncaught error.
 * The reports tell of both. This can go once `AudioPlayerWeb.play` catches.
 */
export function startPlaying(player: AudioPlayer): void {
  const { media } = player as AudioPlayer & { media: HTMLAudioElement }
  media.play().catch(() => {})
}

/** The status itself says "playing" before the file has come, and "paused" at second 0 and after a seek. */
export const isPlaying = (player: AudioPlayer, { duration }: AudioStatus): boolean => !player.paused && duration > 0
