/** The live connection of the screens in a test; the test plays the service. */
import { act } from '@testing-library/react-native'

import type { LivePayload } from '@/lib/client/liveUpdates'

class LiveSocket {
  static OPEN = 1
  static last?: LiveSocket
  onopen?: () => void
  onmessage?: (event: { data: string }) => void
  onclose?: () => void
  constructor() {
    LiveSocket.last = this
  }
  close() {}
}

global.WebSocket = LiveSocket as unknown as typeof WebSocket

export const sendLive = (type: string, payload?: LivePayload): void =>
  act(() => LiveSocket.last?.onmessage?.({ data: JSON.stringify({ type, payload }) }))

export const openLive = (): void => act(() => LiveSocket.last?.onopen?.())

/** The connection breaks off, and is back at once. */
export const reconnectLive = (): void =>
  act(() => {
    LiveSocket.last?.onclose?.()
    LiveSocket.last?.onopen?.()
  })
