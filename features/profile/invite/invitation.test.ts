/*
 * Checks the wording of the invitation and the shown link as plain functions, then runs the hook
 * against the test service to see which meeting it names.
 */
import { renderHook, waitFor } from '@testing-library/react-native'

import { meetingId, useTestService } from '@/test/service'

import { friendsText, shownLink } from './invitation'
import { useInvitation } from './useInvitation'

const service = useTestService()

test.each([
  ['Парк', ', Парк'],
  ['', ''],
  [null, ''],
])('a meeting at %j is told without a hole', (place, told) => {
  // Months count from zero, so 2 is March.
  const startsAt = new Date(2025, 2, 14, 19).toISOString()
  expect(friendsText({ title: 'Кофе', startsAt, place: place as string })).toBe(
    `Я собираю людей: «Кофе», пт 14 мар · 19:00${told}. Приходи — вот ссылка.`,
  )
})

test('the link is shown without its scheme and query', () => {
  expect(shownLink('https://example.com/i/abc?utm_medium=share')).toBe('example.com/i/abc')
})

test('friends are led to the next meeting that has a free seat', async () => {
  await service.signInAs('masha')
  // Each call mounts the hook anew, so the second one reads the lowered capacity. The text starts
  // out as the general invitation, hence the wait for the words of a meeting.
  const told = async () => {
    const { result } = renderHook(useInvitation)
    await waitFor(() => expect(result.current.text).toMatch(/^Я собираю людей/))
    return result.current.text
  }
  expect(await told()).toContain('«Кофе и кроссворды»')
  await service.act('masha', `PATCH /activities/${meetingId('kofe')}`, { capacity: 2 })
  expect(await told()).not.toContain('«Кофе и кроссворды»')
})
