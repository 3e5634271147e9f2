/** Begins no line: a dash, a sign or a particle. */
const LEANS_BACK = /^(?:[—–→·₽$€%]|(?:бы|же|ли)(?![а-яё]))/i
/** Ends no line: a short word. */
const LEANS_ON = /(?:^|[^а-яё])(?:[а-яё]{1,2}|без|для|или|над|под|при|про|№)$/i
/** Not the minutes of a time. */
const NUMBER = /(?:^|[^:\d])\d+$/
const UNIT = /^[а-яё]/i

const belongTogether = (word: string, next: string): boolean =>
  LEANS_BACK.test(next) || LEANS_ON.test(word) || (NUMBER.test(word) && UNIT.test(next))

/** The last word of a text looks lost on a line of its own, the more so the longer the text is. */
const looksLost = (word: string, text: string): boolean => word.length * 4 <= text.length

/** Sets a text as Russian books do. Balanced lines leave no word alone, and tied ends make them uneven. */
export function typesetWords(text: string, isBalanced = false): string {
  const words = text.split(' ')
  return words.reduce((line, word, at) => {
    const isTied =
      belongTogether(words[at - 1]!, word) || (!isBalanced && at === words.length - 1 && looksLost(word, text))
    return line + (isTied ? '\u00a0' : ' ') + word
  })
}
