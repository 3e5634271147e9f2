/** Filling a field by voice: the system's recogniser listens, its phrase joins the text. */
import { canRecogniseSpeech, recogniseSpeech } from '@/lib/device/audio/speech'
import { sliceWhole } from '@/lib/text/wellFormed'

export const DICTATION_AVAILABLE = canRecogniseSpeech

/** Something of the app's own that listens to the microphone and makes room while the recogniser does. */
interface MicLease {
  pause: () => void
  resume: () => void
}

let lease: MicLease | null = null

export function setMicLease(next: MicLease | null): void {
  lease = next
}

export const releaseMic = (): void => lease?.pause()
export const reclaimMic = (): void => lease?.resume()

/** The phrase that was heard; null when there was none or the recogniser failed. Never rejects. */
export async function dictate(
  prompt: string,
  _onPartial?: (phrase: string) => void,
  language = 'ru-RU',
): Promise<string | null> {
  releaseMic()
  try {
    const heard = await recogniseSpeech(prompt, language)
    return (typeof heard === 'string' && heard.trim()) || null
  } catch {
    return null
  } finally {
    reclaimMic()
  }
}

/** The text with the phrase after one blank, cut to the limit. */
export function mergeDictated(text: string, phrase: string, limit?: number): string {
  const before = text.trimEnd()
  const merged = before ? `${before} ${phrase}` : phrase
  return limit ? sliceWhole(merged, 0, limit) : merged
}
