const { TESTS_AT } = require('./test/clock')

// What is "today" depends on the zone as well.
process.env.TZ = 'UTC'

module.exports = {
  // The phone's files, as on Android.
  preset: 'jest-expo/android',
  resolver: 'react-native-worklets/jest/resolver',
  moduleNameMapper: {
    '^@/(.*)$': '<rootDir>/$1',
    '^expo-sqlite$': '<rootDir>/test/sqlite.ts',
  },
  setupFilesAfterEnv: ['<rootDir>/test/setup.ts'],
  fakeTimers: { now: TESTS_AT },
  // A busy machine takes its time.
  testTimeout: 120_000,
  testPathIgnorePatterns: ['/node_modules/', '/dist/', '/e2e/'],
}
