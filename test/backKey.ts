/** Android's back key: whoever listens last is asked first. */
import { BackHandler } from 'react-native'

const handlers: Parameters<typeof BackHandler.addEventListener>[1][] = []

jest.spyOn(BackHandler, 'addEventListener').mockImplementation((_event, handler) => {
  handlers.unshift(handler)
  return { remove: () => void handlers.splice(handlers.indexOf(handler), 1) }
})

/** Tells whether anybody in the app has taken the press. What nobody takes is the navigator's. */
export const pressBackKey = (): boolean => handlers.some(handler => handler())
