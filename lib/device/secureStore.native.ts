export {
  deleteItemAsync as deleteSecret,
  getItemAsync as readSecret,
  setItemAsync as writeSecret,
} from 'expo-secure-store'
