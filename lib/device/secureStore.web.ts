/** Browsers have no key store: secrets live as long as the site's data, readable by this site alone. */
export const readSecret = async (key: string): Promise<string | null> => localStorage.getItem(key)
export const writeSecret = async (key: string, value: string): Promise<void> => localStorage.setItem(key, value)
export const deleteSecret = async (key: string): Promise<void> => localStorage.removeItem(key)
