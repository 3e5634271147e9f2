/** Quotes within quotes become „these“. */
export function nestQuotes(text: string): string {
  let depth = 0
  return text.replace(/[«»]/g, mark => {
    if (mark === '«') return depth++ > 0 ? '„' : mark
    return depth > 0 && --depth > 0 ? '“' : mark
  })
}

/** A name in quotes, for texts that `Text` doesn't draw: messages, the system's dialogs and notifications. */
export const quoted = (name: string): string => nestQuotes(`«${name}»`)
