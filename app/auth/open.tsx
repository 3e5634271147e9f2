import { Redirect, useLocalSearchParams } from 'expo-router'

export default function AuthOpen() {
  const { email, code } = useLocalSearchParams()
  return <Redirect href={{ pathname: '/login', params: { email: email || undefined, code: code || undefined } }} />
}
