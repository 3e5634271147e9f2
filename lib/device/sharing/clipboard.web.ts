// Missing in TypeScript's list.
const READING = { name: 'clipboard-read' as PermissionName }

/**
 * The text on the clipboard, empty when there is none. Reads only where the user has allowed it before: the browser's
 * question would come out of nowhere.
 */
export async function readClipboard(): Promise<string> {
  const { state } = await navigator.permissions.query(READING)
  return state === 'granted' ? navigator.clipboard.readText() : ''
}

/** Calls the listener whenever something new may be on the clipboard. Gives the function that ends this. */
export function watchClipboard(listener: () => void): () => void {
  window.addEventListener('focus', listener)
  return () => window.removeEventListener('focus', listener)
}
