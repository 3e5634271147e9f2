/**
 * Keeps the real Reanimated. The router's test kit puts a double in its place that never moves and lacks some hooks,
 * unless this is imported before it. `openApp` does so; a test that uses the kit by itself has to.
 */
import 'react-native-reanimated'

jest.mock('react-native-reanimated', () => jest.requireActual('react-native-reanimated'))
