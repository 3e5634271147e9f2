import type { AudioPlayer, AudioStatus } from 'expo-audio'

export const startPlaying = (player: AudioPlayer): void => player.play()

export const isPlaying = (_player: AudioPlayer, status: AudioStatus): boolean => status.playing
