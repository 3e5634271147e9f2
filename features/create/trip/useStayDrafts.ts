import { useState } from 'react'

import type { Coordinates, Place } from '@/lib/records'

import type { ActivityForm, ChangeForm } from '../form/activityForm'
import { usePlacesNear } from '../lookups/usePlaceLookup'
import { newDraftKey, withoutDraft } from './drafts'

export type StayDrafts = ReturnType<typeof useStayDrafts>

const CLOSED = { isOpen: false, title: '', address: '', isPicked: false }

/** The small form that adds a stay for the whole trip. Closed without adding, it keeps its texts. */
export function useStayDrafts(
  { day, endDay, draftStays }: ActivityForm,
  change: ChangeForm,
  center: Coordinates | null,
) {
  const [stay, setStay] = useState(CLOSED)
  const { results } = usePlacesNear(stay.isOpen && !stay.isPicked ? stay.title : '', center)
  const edit = (patch: Partial<typeof stay>) => setStay(current => ({ ...current, ...patch }))

  const pick = ({ name, address }: Place) => edit({ title: name, address: address ?? '', isPicked: true })

  const title = stay.title.trim()
  const address = stay.address.trim() || null
  /** null while it lacks a name or the trip its days. */
  const fields = title && day && endDay ? { title, address, checkIn: day, checkOut: endDay } : null
  /** With the one that stands in the open form, not yet added. */
  const all = fields && stay.isOpen ? [...draftStays, { key: 'typed', ...fields }] : draftStays

  const add = () => {
    if (!fields) return
    const draft = { key: newDraftKey(), ...fields }
    change(form => ({ draftStays: [...form.draftStays, draft] }))
    setStay(CLOSED)
  }

  const remove = (key: string) => change(form => ({ draftStays: withoutDraft(form.draftStays, key) }))

  return { ...stay, results, all, edit, pick, canAdd: !!fields, add, remove }
}
