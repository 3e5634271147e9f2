/*
 * Makes the import of the reporting client fail and checks that the app's root is still shown.
 */
import { render, screen } from '@testing-library/react-native'
import { Suspense } from 'react'
import { Text, View } from 'react-native'

import { withReports } from './reports'

// Without a key the root would be returned as it is, and the import never tried.
jest.mock('../client/config', () => ({ ERROR_REPORTING_KEY: 'https://key@example.com/1', APP_ENV: 'production' }))
jest.mock('@sentry/react-native', () => {
  throw new Error('Blocked')
})

test('the app starts without the client when its code does not load', async () => {
  const App = withReports(() => <Text>Всё на месте</Text>)
  render(
    <View>
      <Suspense>
        <App />
      </Suspense>
    </View>,
  )
  expect(await screen.findByText('Всё на месте')).toBeOnTheScreen()
})
