import { reloadPage } from '../window/pageHistory.web'

/** Browsers have no key store: secrets live as long as the site's data, readable by this site alone. */
export const readSecret = async (key: string): Promise<string | null> => localStorage.getItem(key)
export const writeSecret = async (key: string, value: string): Promise<void> => localStorage.setItem(key, value)
export const deleteSecret = async (key: string): Promise<void> => localStorage.removeItem(key)

/** All tabs share the secrets. This one is loaded anew when another changes the given one; answers how to undo that. */
export function restartOnChangeOf(key: string): () => void {
  const restart = (change: StorageEvent) => {
    // No key: the site's data was cleared.
    if (change.key === key || change.key === null) reloadPage()
  }
  addEventListener('storage', restart)
  return () => removeEventListener('storage', restart)
}
