import { render, screen } from '@testing-library/react-native'

import { getActivity } from '@/lib/activities/api'
import { Phone } from '@/test/Phone'
import { meetingId, personId, useTestService } from '@/test/service'

import { StartSheet } from './StartSheet'

const service = useTestService()

test('whoever was marked by hand is among those who begin the meeting', async () => {
  const id = meetingId('sad')
  const entries = [{ userId: personId('kostya'), attended: true }]
  await service.act('anya', `POST /activities/${id}/attendance`, { entries })
  await service.signInAs('anya')
  render(<StartSheet activity={await getActivity(id)} />, { wrapper: Phone })
  expect(await screen.findByText('Кто здесь · 6 человек')).toBeOnTheScreen()
})
