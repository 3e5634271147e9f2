/** Makes an own place, or with an `id` edits one. While `picking`, the saved place goes to the creation form. */
import { useEffect } from 'react'

import { useLoad } from '@/lib/async/useLoad'
import { findMyPlace } from '@/lib/places/mine'
import type { MyPlace } from '@/lib/records'
import { usePending } from '@/shell/PendingPicks'
import { Unloaded } from '@/ui/states/Unloaded'
import { StepsScreen } from '@/ui/steps/StepsScreen'

import { PLACE_GONE } from './own/placeForm'
import { STEPS } from './own/steps'
import { usePlaceForm } from './own/usePlaceForm'

/**
 * Without an id, or with an empty one, the form starts a new place at once. With an id the record
 * has to be loaded first.
 */
export function MyPlaceEditor({ id, picking }: { id?: string; picking: boolean }) {
  // The cleanup below runs on unmount and also whenever setPoint changes identity, so that
  // function must stay stable, or the point would be cleared in the middle of editing.
  const { setPoint } = usePending()
  // The next editor must not begin at this one's point.
  useEffect(() => () => setPoint(null), [setPoint])
  return id ? <Editing id={id} picking={picking} /> : <Form title="Новое место" picking={picking} />
}

/**
 * Form is mounted only once the record is here, so usePlaceForm gets it on its very first render.
 */
function Editing({ id, picking }: { id: string; picking: boolean }) {
  const title = 'Правка места'
  const place = useLoad(() => findMyPlace(id), [id], { once: true })
  // Null means the place wasn't found and gives PLACE_GONE. Undefined means there is no answer yet
  // or the load failed, and `gone` is then false.
  if (!place.data) return <Unloaded title={title} of={place} gone={place.data === null && PLACE_GONE} />
  return <Form title={title} edited={place.data} picking={picking} />
}

function Form({ title, edited, picking }: { title: string; edited?: MyPlace; picking: boolean }) {
  const form = usePlaceForm(edited, picking)
  // The step must be a valid index of STEPS, since destructuring undefined would throw. Titles and
  // fields come from the same array, so they can't get out of step.
  const { Fields } = STEPS[form.step]!
  return (
    <StepsScreen
      title={title}
      steps={STEPS.map(step => step.title)}
      index={form.step}
      saving={form.saving}
      isSent={form.isSent}
      onBack={form.back}
      onNext={form.forward}
      onSave={form.save}
    >
      <Fields {...form} />
    </StepsScreen>
  )
}
