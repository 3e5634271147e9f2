import { Platform } from 'react-native'

/** Only Android has a recogniser that other apps may open. */
export const canRecogniseSpeech = Platform.OS === 'android'

/** Lets the system's recogniser listen under the given prompt. Gives its best guess, if it has one. */
export async function recogniseSpeech(prompt: string, language: string): Promise<unknown> {
  const { extra } = await loadLauncher().startActivityAsync('android.speech.action.RECOGNIZE_SPEECH', {
    extra: {
      'android.speech.extra.LANGUAGE_MODEL': 'free_form',
      'android.speech.extra.LANGUAGE': language,
      'android.speech.extra.PROMPT': prompt,
      'android.speech.extra.MAX_RESULTS': 1,
    },
  })
  const results = (extra as Record<string, unknown> | undefined)?.['android.speech.extra.RESULTS']
  return Array.isArray(results) ? results[0] : undefined
}

/** Loaded on first use: a phone that cannot start other apps still has fields to fill. */
// eslint-disable-next-line @typescript-eslint/no-require-imports
const loadLauncher = (): typeof import('expo-intent-launcher') => require('expo-intent-launcher')
