import * as Haptics from 'expo-haptics'

/** Devices without a vibrator, and browsers, stay silent. */
const quietly = (play: () => Promise<void>): void => {
  try {
    play().catch(() => {})
  } catch {}
}

export const hapticLight = (): void => quietly(() => Haptics.impactAsync(Haptics.ImpactFeedbackStyle.Light))
export const hapticSelection = (): void => quietly(() => Haptics.selectionAsync())
