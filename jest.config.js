module.exports = {
  // The phone's files, as on Android.
  preset: 'jest-expo/android',
  resolver: 'react-native-worklets/jest/resolver',
  moduleNameMapper: {
    '^@/(.*)$': '<rootDir>/$1',
    '^expo-sqlite$': '<rootDir>/test/sqlite.ts',
  },
  setupFilesAfterEnv: ['<rootDir>/test/setup.ts'],
  // A busy machine takes its time.
  testTimeout: 60_000,
  testPathIgnorePatterns: ['/node_modules/', '/dist/', '/e2e/'],
}
