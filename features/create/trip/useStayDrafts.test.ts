/*
 * Takes one found place through the small form into the drafts, with a plain variable as the
 * activity form.
 */
import { act, renderHook } from '@testing-library/react-native'

import type { Place } from '@/lib/records'

import { type ActivityForm, BLANK_FORM, type ChangeForm } from '../form/activityForm'
import { useStayDrafts } from './useStayDrafts'

test('a found stay without an address can be added', () => {
  let form: ActivityForm = { ...BLANK_FORM, day: '2030-03-14', endDay: '2030-03-16' }
  const change: ChangeForm = patch => (form = { ...form, ...(typeof patch === 'function' ? patch(form) : patch) })
  const { result } = renderHook(() => useStayDrafts(form, change, null))
  // The missing address becomes an empty text in the form and has to be null again in the draft,
  // whose days come from the trip.
  const found = JSON.parse('{ "id": "1", "name": "У реки", "address": null }') as Place
  act(() => result.current.pick(found))
  act(() => result.current.add())
  expect(form.draftStays).toMatchObject([{ title: 'У реки', address: null, checkOut: '2030-03-16' }])
})
