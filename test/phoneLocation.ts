/**
 * Stands in for the phone's location and its task manager. Import it before anything of the app:
 *
 *   phone.allows.background = false
 *   await phone.wake('vl-live-location', { locations: [fixAt(point)] })
 *   expect(phone.tasks.has('vl-live-location')).toBe(true)
 */
import type { Fix } from '@/lib/device/location/trackingTypes'
import type { Coordinates } from '@/lib/records'

type Handler = (event: { data: unknown; error: unknown }) => Promise<void>

const mockHandlers = new Map<string, Handler>()

const newPhone = () => ({
  allows: { services: true, foreground: true, precise: true, background: true, askingAgain: true },
  hasGoogle: true,
  position: null as Coordinates | null,
  /** What the system would wake the app for, with the options or the regions. */
  tasks: new Map<string, unknown>(),
  /** The permissions that were asked for. */
  questions: [] as string[],
  /** Runs just before location updates start; it may throw to refuse them. */
  beforeStart: async (): Promise<unknown> => undefined,
})

const mockPhone = {
  ...newPhone(),
  wake: (taskName: string, data: unknown, error: unknown = null) => mockHandlers.get(taskName)!({ data, error }),
}
export { mockPhone as phone }

beforeEach(() => void Object.assign(mockPhone, newPhone()))

export const fixAt = ({ lat, lng }: Coordinates, timestamp = Date.now(), more?: Partial<Fix['coords']>): Fix => ({
  coords: { latitude: lat, longitude: lng, ...more },
  timestamp,
})

async function mockUnregister(name: string): Promise<void> {
  if (!mockPhone.tasks.delete(name)) throw new Error('Task not found')
}

jest.mock('expo-task-manager', () => ({
  defineTask: (name: string, handler: Handler) => mockHandlers.set(name, handler),
  getRegisteredTasksAsync: async () => [...mockPhone.tasks.keys()],
  unregisterTaskAsync: (name: string) => mockUnregister(name),
}))

jest.mock('expo-location', () => {
  const read = (kind: 'foreground' | 'background') => async () => ({
    granted: mockPhone.allows[kind],
    canAskAgain: mockPhone.allows.askingAgain,
    android: { accuracy: mockPhone.allows.precise ? 'fine' : 'coarse' },
  })
  const ask = (kind: 'foreground' | 'background') => () => {
    mockPhone.questions.push(kind)
    return read(kind)()
  }
  const locate = async () =>
    mockPhone.position && { coords: { latitude: mockPhone.position.lat, longitude: mockPhone.position.lng } }
  return {
    Accuracy: { Balanced: 3, High: 4 },
    GeofencingEventType: { Enter: 1, Exit: 2 },
    hasServicesEnabledAsync: async () => mockPhone.allows.services,
    getForegroundPermissionsAsync: read('foreground'),
    requestForegroundPermissionsAsync: ask('foreground'),
    getBackgroundPermissionsAsync: read('background'),
    requestBackgroundPermissionsAsync: ask('background'),
    getLastKnownPositionAsync: locate,
    getCurrentPositionAsync: async () => {
      if (mockPhone.hasGoogle) return locate()
      throw Object.assign(new Error('Location request has been rejected'), { code: 'ERR_LOCATION_REQUEST_REJECTED' })
    },
    watchHeadingAsync: async () => ({ remove: () => {} }),
    async startLocationUpdatesAsync(name: string, options: unknown) {
      await mockPhone.beforeStart()
      mockPhone.tasks.set(name, options)
    },
    stopLocationUpdatesAsync: (name: string) => mockUnregister(name),
    hasStartedLocationUpdatesAsync: async (name: string) => mockPhone.tasks.has(name),
    async startGeofencingAsync(name: string, regions: unknown) {
      if (!mockPhone.allows.background) throw new Error('Not authorized to use background location services')
      mockPhone.tasks.set(name, regions)
    },
  }
})
