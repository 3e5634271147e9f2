/** Questions in a dialog of the system; in a browser, in a window that looks like the app. */
import type { Choices, Question } from './question'
import { showSystemAlert } from './systemAlert'

/** True when the person confirms. */
export const askUser = async ({ confirm, danger, ...wording }: Question): Promise<boolean> =>
  (await showSystemAlert({ ...wording, choices: [{ label: confirm, value: true, danger }] })) ?? false

/** The value of the chosen button; null when the person backs out. */
export const askChoice = <const Value>(question: Choices<Value>): Promise<Value | null> => showSystemAlert(question)
