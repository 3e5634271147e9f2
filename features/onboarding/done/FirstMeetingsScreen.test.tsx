/*
 * Checks that two presses arriving before a redraw send one join request, counted at the test
 * service. The provider is needed because the step's shell reads the onboarding draft.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native'

import { OnboardingProvider } from '@/features/onboarding/OnboardingProvider'
import { activityOf } from '@/test/activity'
import { openApp } from '@/test/openApp'
import { meetingId, useTestService } from '@/test/service'

import { FirstMeetingsScreen } from './FirstMeetingsScreen'

const service = useTestService()

test('two fingers on two meetings join one', async () => {
  await service.signInAs('masha')
  const meetings = [activityOf({ id: meetingId('voleybol') }), activityOf({ id: meetingId('sketch'), title: 'Скетчи' })]
  const onLeave = jest.fn(async () => {})
  const Step = () => (
    <OnboardingProvider>
      <FirstMeetingsScreen
        meetings={meetings}
        isNearDevice={false}
        isPlaceKnown
        interests={[]}
        onRetry={() => {}}
        onLeave={onLeave}
      />
    </OnboardingProvider>
  )
  openApp('/', { index: Step })

  // The pattern matches the large card's plain label as well as a row's label, which goes on with
  // the title.
  const buttons = await screen.findAllByRole('button', { name: /^Пойду/ })
  // One `act` around both presses leaves no render between them, so disabled buttons can't be what
  // stops the second.
  act(() => buttons.forEach(button => fireEvent.press(button)))
  await waitFor(() => expect(onLeave).toHaveBeenCalled())
  expect(service.requests().filter(({ path }) => path.endsWith('/join'))).toHaveLength(1)
})
