/** The edges of the phone that tests have no use for, or that only a phone has. */
import 'react-native-gesture-handler/jestSetup'

import { configure } from '@testing-library/react-native'
import { AppState, NativeModules } from 'react-native'

import { shiftClock, TESTS_AT } from './clock'

shiftClock(TESTS_AT - Date.now())

// A busy machine takes its time.
configure({ asyncUtilTimeout: 45_000 })

const mockSecrets = new Map<string, string>()

jest.mock('expo-secure-store', () => ({
  getItemAsync: jest.fn(async (key: string) => mockSecrets.get(key) ?? null),
  setItemAsync: jest.fn(async (key: string, value: string) => void mockSecrets.set(key, value)),
  deleteItemAsync: jest.fn(async (key: string) => void mockSecrets.delete(key)),
}))

beforeEach(() => mockSecrets.clear())

// In the background polls rest, and a call that fails counts as canceled.
AppState.currentState = 'active'

jest.mock('react-native/Libraries/Components/ToastAndroid/ToastAndroid', () => ({
  __esModule: true,
  default: { SHORT: 0, show: jest.fn() },
}))

const mockListening = () => ({ remove: () => {} })

/** A phone whose owner allows no notifications, and gets none. */
jest.mock('expo-notifications', () => ({
  DEFAULT_ACTION_IDENTIFIER: 'default',
  AndroidImportance: { HIGH: 6 },
  PermissionStatus: { GRANTED: 'granted' },
  SchedulableTriggerInputTypes: { DATE: 'date' },
  getPermissionsAsync: jest.fn(async () => ({ granted: false, canAskAgain: true })),
  requestPermissionsAsync: jest.fn(async () => ({ status: 'denied' })),
  setNotificationHandler: jest.fn(),
  setNotificationChannelAsync: jest.fn(async () => null),
  setNotificationCategoryAsync: jest.fn(async () => null),
  addNotificationReceivedListener: jest.fn(mockListening),
  addNotificationResponseReceivedListener: jest.fn(mockListening),
  getLastNotificationResponse: jest.fn(() => null),
  clearLastNotificationResponse: jest.fn(),
  getPresentedNotificationsAsync: jest.fn(async () => []),
  dismissNotificationAsync: jest.fn(async () => {}),
  scheduleNotificationAsync: jest.fn(async () => ''),
  getAllScheduledNotificationsAsync: jest.fn(async () => []),
  cancelScheduledNotificationAsync: jest.fn(async () => {}),
  cancelAllScheduledNotificationsAsync: jest.fn(async () => {}),
  dismissAllNotificationsAsync: jest.fn(async () => {}),
  getBadgeCountAsync: jest.fn(async () => 0),
  setBadgeCountAsync: jest.fn(async () => true),
  registerTaskAsync: jest.fn(async () => null),
}))

NativeModules.RNCNetInfo?.getCurrentState.mockResolvedValue({ isConnected: true, isInternetReachable: true })

jest.mock('@react-native-community/datetimepicker', () => ({
  __esModule: true,
  default: () => null,
  DateTimePickerAndroid: { open: jest.fn() },
}))

/** A phone without photos. */
jest.mock('expo-media-library', () => ({
  Asset: class {},
  AssetField: {},
  MediaType: {},
  Query: class {
    eq = () => this
    orderBy = () => this
    limit = () => this
    exe = async () => []
  },
  requestPermissionsAsync: jest.fn(async () => ({ granted: true })),
}))

/** A phone that opens every app it is asked for. */
jest.mock('expo-intent-launcher', () => ({ startActivityAsync: jest.fn(async () => ({ resultCode: 0 })) }))

jest.mock('react-native-maps', () => require('./map'))
