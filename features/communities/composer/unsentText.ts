/** What stays in a field once `sent` has gone out: whatever was typed while the send ran. */
export const unsentText = (typed: string, sent: string): string =>
  typed.startsWith(sent) ? typed.slice(sent.length).trimStart() : typed
