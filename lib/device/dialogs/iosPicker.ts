/** iOS has no date dialog that code could open: what is to be picked waits here until a sheet shows it. */

export interface PickQuestion {
  mode: 'date' | 'time'
  value: Date
  minimumDate?: Date
  answer: (picked: Date | null) => void
}

let question: PickQuestion | null = null
const sheets = new Set<(question: PickQuestion | null) => void>()

export function setQuestion(next: PickQuestion | null): void {
  question?.answer(null)
  question = next
  sheets.forEach(show => show(next))
}

/** Hands each question to `show` until the returned function is called; one still open then stays without a pick. */
export function watchQuestions(show: (question: PickQuestion | null) => void): () => void {
  sheets.add(show)
  return () => {
    setQuestion(null)
    sheets.delete(show)
  }
}
