export {
  deleteItemAsync as deleteSecret,
  getItemAsync as readSecret,
  setItemAsync as writeSecret,
} from 'expo-secure-store'

/** On a phone nobody else changes them. */
export const restartOnChangeOf = (_key: string) => (): void => {}
