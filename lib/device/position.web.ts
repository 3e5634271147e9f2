import type { Coordinates } from '@/lib/records'

/** Browsers know nothing until they are asked; the phone's module would repeat its first answer for ever. */
export const lastPosition = async (): Promise<Coordinates | null> => null

export const currentPosition = (): Promise<Coordinates> =>
  new Promise((resolve, reject) =>
    navigator.geolocation.getCurrentPosition(
      ({ coords }) => resolve({ lat: coords.latitude, lng: coords.longitude }),
      reject,
    ),
  )

/** Computers have no compass: they say nothing, or once that they don't know. */
export async function followCompass(onTurn: (degrees: number | null) => void): Promise<() => void> {
  // Browsers count the turn from the north to the left.
  const tell = ({ alpha }: DeviceOrientationEvent) => onTurn(alpha === null ? null : (360 - alpha) % 360)
  window.addEventListener('deviceorientationabsolute', tell)
  return () => window.removeEventListener('deviceorientationabsolute', tell)
}
