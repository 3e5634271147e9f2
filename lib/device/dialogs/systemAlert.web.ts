import { typesetWords } from '@/lib/text/typesetWords'

import { element, MESSAGE_ID, openBrowserDialog } from './browserDialog'
import type { Choices } from './question'

export async function showSystemAlert<Value>({
  title,
  message,
  choices,
  cancel,
}: Choices<Value>): Promise<Value | null> {
  const pressed = await openBrowserDialog({
    title,
    content: element('p', { id: MESSAGE_ID, textContent: typesetWords(message ?? ''), hidden: !message }),
    answers: choices,
    cancel,
  }).closed
  return choices.find(({ label }) => label === pressed)?.value ?? null
}
