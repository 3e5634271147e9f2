import { element, openBrowserDialog } from './browserDialog'
import type { Question } from './question'

/** Asks in a window of the browser; true when the person confirms. */
export const askUser = ({ title, message, confirm, cancel }: Question): Promise<boolean> =>
  openBrowserDialog({ title, content: element('p', { textContent: message }), confirm, cancel }).closed
