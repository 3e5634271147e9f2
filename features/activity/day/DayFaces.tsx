/*
 * Builds a row of faces from the activity and its roster, and decides which of them can be opened.
 */
import { useAuth } from '@/lib/account/session'
import { openProfile } from '@/lib/people/person'
import type { Activity, ActivityMember } from '@/lib/records'
import { type Face, FaceRow } from '@/ui/faces/FaceRow'

import { buildFaces, type DayPhase } from './dayRules'

/**
 * Handed to buildFaces as its limit.
 */
const MOST_PEOPLE = 5

interface Props {
  activity: Activity
  roster?: ActivityMember[]
  phase: DayPhase
}

/** The first faces of the meeting; each leads to its person. */
export function DayFaces({ activity, roster, phase }: Props) {
  const meId = useAuth().user?.id
  const open = ({ id, slot }: Face) => {
    // A face with a `slot` stands for no profile to open, so a press on it does nothing.
    if (slot === undefined) openProfile(id)
  }
  return <FaceRow faces={buildFaces(activity, roster, phase, MOST_PEOPLE, meId)} onPress={open} />
}
