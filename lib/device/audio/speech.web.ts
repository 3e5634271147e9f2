import { element, openBrowserDialog } from '../dialogs/browserDialog'

/** What we use of the Web Speech API, which TypeScript does not know yet. */
interface Recogniser {
  lang: string
  onresult: (event: { results: SpeechRecognitionResultList }) => void
  onend: () => void
  start: () => void
  abort: () => void
}

interface SpeechWindow {
  SpeechRecognition?: new () => Recogniser
  webkitSpeechRecognition?: new () => Recogniser
}

const { SpeechRecognition, webkitSpeechRecognition }: SpeechWindow = window as SpeechWindow
const BrowserRecogniser = SpeechRecognition ?? webkitSpeechRecognition

export const canRecogniseSpeech = BrowserRecogniser !== undefined

/** Lets the browser listen, in a window with the given prompt. Gives its best guess, if it has one. */
export async function recogniseSpeech(prompt: string, language: string): Promise<unknown> {
  if (!BrowserRecogniser) return undefined
  let heard: string | undefined
  const recogniser = new BrowserRecogniser()
  recogniser.lang = language
  recogniser.onresult = ({ results }) => {
    heard = results[0]?.[0]?.transcript
  }
  recogniser.start()

  const content = element('p', { textContent: 'Говорите, я слушаю…' })
  const { closed, close } = openBrowserDialog({ title: prompt, content })
  // Comes after an error, too.
  recogniser.onend = close
  await closed
  recogniser.abort()
  return heard
}
