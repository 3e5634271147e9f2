/** Telling requests apart: a retry from a new message, the latest answer from an outdated one. */

/** The id that a chat message keeps through every retry. */
export const newClientMessageId = (): string => {
  const characters = Array.from({ length: 8 }, () => Math.floor(Math.random() * 36).toString(36))
  return `${Date.now()}-${characters.join('')}`
}

let moment = 0

/** Tells what came first, whatever becomes of the phone's clock: each call answers a greater number. */
export const nextMoment = (): number => ++moment

/** Each call of the starter begins a request; the check it gives is true until the next one begins. */
export function createLatestOnly(): () => () => boolean {
  let latest = 0
  return () => {
    const mine = ++latest
    return () => mine === latest
  }
}
