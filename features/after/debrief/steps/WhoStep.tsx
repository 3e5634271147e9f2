/*
 * Shows the roster as a grid of faces on which the user marks who came. Marks are held by the
 * caller: `present` says which faces are on, and a tap only reports the id through `onToggle`.
 */
import { useAuth } from '@/lib/account/session'
import { MARKING_NOTE } from '@/lib/activities/attendance'
import type { ActivityMember } from '@/lib/records'
import { namesApart } from '@/lib/text/namesApart'
import { FaceGrid } from '@/ui/faces/FaceGrid'

import { faceCaption } from '../attendance'
import { StepTitle } from '../controls/StepTitle'
import { SEGMENTS } from '../stepRules'

interface Props {
  subtitle: string
  roster: ActivityMember[]
  hostId?: string
  circleIds: ReadonlySet<string>
  present: ReadonlySet<string>
  onToggle: (userId: string) => void
}

export function WhoStep({ subtitle, roster, hostId, circleIds, present, onToggle }: Props) {
  // The viewer's own face is fixed, in line with `useMarks`, which counts the viewer as present
  // whatever was toggled.
  const viewerId = useAuth().user?.id
  // Built from the whole roster at once, then applied to each name.
  const shorten = namesApart(roster.map(({ name }) => name))
  const faces = roster.map(member => ({
    ...member,
    name: shorten(member.name),
    fixed: member.id === viewerId,
    caption: present.has(member.id) ? faceCaption(member, { viewerId, hostId, circleIds }) : 'нет отметки',
  }))
  return (
    <>
      <StepTitle label={`Шаг 1 из ${SEGMENTS} · ${subtitle}`} title="Кто был?" note={MARKING_NOTE} />
      <FaceGrid faces={faces} on={present} size={72} columns={3} dashedOff onToggle={({ id }) => onToggle(id)} />
    </>
  )
}
