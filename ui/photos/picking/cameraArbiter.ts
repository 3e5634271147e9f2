/** Who uses the camera inside the app: several screens may hold it at once, and others may wait for it to be free. */

type Listener = (isFree: boolean) => void

const holds = new Set<symbol>()
const listeners = new Set<Listener>()

export const isCameraFree = (): boolean => holds.size === 0

/** Takes a hold on the camera; the answer gives it back, however often it is called. */
export function holdCameraForApp(): () => void {
  const hold = Symbol('camera')
  holds.add(hold)
  if (holds.size === 1) tell(false)
  return () => {
    if (holds.delete(hold) && isCameraFree()) tell(true)
  }
}

export function subscribeCamera(listener: Listener): () => void {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}

export function resetCameraArbiter(): void {
  holds.clear()
  listeners.clear()
}

/** A listener may leave while it is told, hence the copy. */
const tell = (isFree: boolean): void => [...listeners].forEach(listener => listener(isFree))
