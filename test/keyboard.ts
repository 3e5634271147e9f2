/** The phone's keyboard, by the events that the system sends. */
import { act } from '@testing-library/react-native'
import { DeviceEventEmitter } from 'react-native'

export const showKeyboard = (height: number): void =>
  act(() => DeviceEventEmitter.emit('keyboardDidShow', { endCoordinates: { height } }))

export const hideKeyboard = (): void => act(() => DeviceEventEmitter.emit('keyboardDidHide', {}))
