import { useState } from 'react'

import type { Coordinates, Place } from '@/lib/records'

import type { ActivityForm, ChangeForm } from '../form/activityForm'
import { usePlacesNear } from '../lookups/usePlaceLookup'
import { newDraftKey, withoutDraft } from './drafts'

export type StayDrafts = ReturnType<typeof useStayDrafts>

const CLOSED = { isOpen: false, title: '', address: '', isPicked: false }

/** The small form that adds a stay for the whole trip. Closed without adding, it keeps its texts. */
export function useStayDrafts({ day, endDay }: ActivityForm, change: ChangeForm, center: Coordinates | null) {
  const [stay, setStay] = useState(CLOSED)
  const { results, forget } = usePlacesNear(stay.isOpen && !stay.isPicked ? stay.title : '', center)
  const edit = (patch: Partial<typeof stay>) => setStay(current => ({ ...current, ...patch }))

  const pick = ({ name, address }: Place) => {
    edit({ title: name, address: address ?? '', isPicked: true })
    forget()
  }

  const add = () => {
    const title = stay.title.trim()
    if (!title || !day || !endDay) return
    const draft = { key: newDraftKey(), title, address: stay.address.trim() || null, checkIn: day, checkOut: endDay }
    change(form => ({ draftStays: [...form.draftStays, draft] }))
    setStay(CLOSED)
    forget()
  }

  const remove = (key: string) => change(form => ({ draftStays: withoutDraft(form.draftStays, key) }))

  return { ...stay, results, edit, pick, add, remove }
}
