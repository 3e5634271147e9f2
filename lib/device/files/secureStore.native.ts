import { AFTER_FIRST_UNLOCK, setItemAsync } from 'expo-secure-store'

export { deleteItemAsync as deleteSecret, getItemAsync as readSecret } from 'expo-secure-store'

/** A locked iPhone must read it too: woken near a meeting's place, the app would take its user for signed out. */
export const writeSecret = (key: string, value: string): Promise<void> =>
  setItemAsync(key, value, { keychainAccessible: AFTER_FIRST_UNLOCK })

/** On a phone nobody else changes them. */
export const restartOnChangeOf = (_key: string) => (): void => {}
