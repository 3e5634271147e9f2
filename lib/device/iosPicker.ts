/** iOS has no date dialog that code could open: what is to be picked waits here until a sheet shows it. */

export interface PickQuestion {
  mode: 'date' | 'time'
  value: Date
  minimumDate?: Date
  answer: (picked: Date | null) => void
}

let question: PickQuestion | null = null
const listeners = new Set<() => void>()

export const openQuestion = (): PickQuestion | null => question

export function setQuestion(next: PickQuestion | null): void {
  question?.answer(null)
  question = next
  listeners.forEach(listener => listener())
}

export function subscribeQuestion(listener: () => void): () => void {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}
