/*
 * Draws the people of a past meeting: a heading, a row of faces and, for whoever marks attendance,
 * what can be done or read next. The meeting arrives already loaded, and `pastFace` turns each of
 * its members into a face according to what this viewer may know. For an editor the heading itself
 * opens the marking, with a button below it before any mark and the totals afterwards.
 */
import { View } from 'react-native'

import { whoHeading } from '@/lib/activities/roster'
import { openProfile } from '@/lib/people/person'
import { dotted } from '@/lib/text/dotted'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { type Face, FaceRow } from '@/ui/faces/FaceRow'
import { FactPill } from '@/ui/pills/FactPill'
import { Pressable } from '@/ui/Pressable'
import { SideScroll } from '@/ui/screen/SideScroll'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { pastFace } from './afterRules'
import type { PastMeeting } from './usePastMeeting'

/**
 * Up to six faces stand in a plain row; from the seventh on, the row scrolls sideways and starts
 * at the edge.
 */
const FACES_IN_ROW = 6

interface Props {
  meeting: PastMeeting
  hostId: string
  meId?: string
  /** The viewer marks attendance, and sees the report. */
  canEdit: boolean
  onMark: () => void
}

/** The people of a past meeting. */
export function WhoWasThere({ meeting: { people, counts, circleIds }, hostId, meId, canEdit, onMark }: Props) {
  const styles = useStyles()
  const { signedUp, confirmed } = counts
  // Read from `counts`, not from `came` below, which is blanked for guests: `pastFace` must still
  // know that marks exist. Zero also counts as marked, since only null means unmarked.
  const isMarked = counts.came !== null
  // Others see all who signed up: who stayed away is not for them.
  const came = canEdit ? counts.came : null
  const faces = people.map(member => pastFace(member, { meId, hostId, circleIds, canEdit, isMarked }))
  // With 4 present of 5, an editor's heading ends in «4 из 5». The comparison with null keeps «0
  // из 5» when nobody came.
  const title = dotted(whoHeading({ came }), came !== null && `${came} из ${signedUp}`)
  const open = ({ id }: Face) => openProfile(id)
  const heading = (
    <Text role="heading" level={2} style={styles.title}>
      {title}
    </Text>
  )
  return (
    <View style={styles.block}>
      {canEdit ? (
        <Pressable label={title} hitSlop={8} onPress={onMark}>
          {heading}
        </Pressable>
      ) : (
        heading
      )}
      {faces.length > FACES_IN_ROW ? (
        <SideScroll>
          <FaceRow faces={faces} align="start" onPress={open} />
        </SideScroll>
      ) : (
        <FaceRow faces={faces} onPress={open} />
      )}
      {canEdit &&
        (isMarked ? (
          <FactPill text={`записалось ${signedUp} · подтвердили ${confirmed} · пришло ${came}`} />
        ) : (
          <SecondaryAction size="sm" label="Отметить, кто пришёл ›" onPress={onMark} style={styles.mark} />
        ))}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  block: { gap: 12 },
  title: TEXT.cardTitle(theme),
  mark: { alignSelf: 'flex-start' },
}))
