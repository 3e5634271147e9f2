/** A row of faces, each with a first name and a short role under it. A face can also be an empty seat. */
import { View, type ViewStyle } from 'react-native'

import type { PersonBasics } from '@/lib/records'

import { Pressable } from '../Pressable'
import { Text, useTextScale } from '../Text'
import { DIMMED, Fonts, TEXT, themedStyles, Type } from '../theme'
import { Avatar } from './Avatar'
import { DashedCircle } from './DashedCircle'
import { FittedName } from './FittedName'

export interface Face extends Pick<Partial<PersonBasics>, 'name' | 'initials' | 'avatarUrl'> {
  id: string
  /** Drawn in the ink tone. */
  confirmed?: boolean
  /** Of a photo, which shows no tone. */
  faded?: boolean
  role?: string
  /** What the tone tells, for those who don't see it. */
  state?: string
  /** Makes the face an empty seat: a dashed circle with this text, which may be empty. */
  slot?: string
}

interface FaceRowProps {
  faces: Face[]
  /** Without it the faces take no press. */
  onPress?: (face: Face) => void
  /** Diameter of each face. */
  size?: number
  /** Otherwise the faces share the width that there is; a row that scrolls has none. */
  align?: 'between' | 'start'
}

/** A few faces spread over a whole row would look lost. */
const LEAST_SPREAD = 4

export function FaceRow({ faces, onPress, size = 44, align = 'between' }: FaceRowProps) {
  const styles = useStyles()
  const scale = useTextScale()
  const isPacked = align === 'start'
  // Names are wider than faces, and reach as far over their sides. The outer faces still stand flush with the text around.
  // On a phone more than five leave their names less room.
  const reach = isPacked ? 11 : faces.length > 5 ? 9 : 16
  const widest = (size + 2 * reach) * scale
  const cell = { flexBasis: isPacked ? widest : (size + 10) * scale, maxWidth: widest }
  return (
    <View
      style={[styles.row, { marginHorizontal: -reach }, !isPacked && faces.length >= LEAST_SPREAD && styles.spread]}
    >
      {faces.map(face => (
        <FaceCell key={face.id} face={face} size={size} style={cell} onPress={onPress && (() => onPress(face))} />
      ))}
    </View>
  )
}

interface FaceCellProps {
  face: Face
  size: number
  style: ViewStyle
  onPress?: () => void
}

function FaceCell({ face, size, style: width, onPress }: FaceCellProps) {
  const styles = useStyles()
  const { name, role, state, slot, confirmed } = face
  const isSeat = slot !== undefined
  const label = [name, role].filter(Boolean).join(', ') || slot || ''
  const style = [styles.cell, width]
  const content = (
    <>
      {isSeat ? (
        <DashedCircle size={size}>
          <Text style={styles.slot}>{slot}</Text>
        </DashedCircle>
      ) : (
        <Avatar
          name={name}
          initials={face.initials}
          avatarUrl={face.avatarUrl}
          size={size}
          tone={confirmed ? 'ink' : 'plain'}
          faded={face.faded}
        />
      )}
      {!!name && <FittedName key={name} name={name} />}
      {!!role && <Text style={styles.role}>{role}</Text>}
    </>
  )
  if (onPress) {
    return (
      <Pressable
        label={label}
        accessibilityHint={state === role ? undefined : state}
        onPress={onPress}
        style={({ pressed }) => [style, pressed && DIMMED]}
      >
        {content}
      </Pressable>
    )
  }
  return (
    <View accessible role="group" aria-label={label} style={style}>
      {content}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  // What a narrow phone has no room for goes below.
  row: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 8 },
  spread: { justifyContent: 'space-between', maxWidth: 440 },
  cell: { flexGrow: 1, alignItems: 'center', gap: 2 },
  slot: TEXT.strong(theme),
  // On as many lines as it takes: what matters may stand last.
  role: {
    fontFamily: Fonts.regular,
    fontSize: Type.caption,
    lineHeight: 14,
    textAlign: 'center',
    color: theme.muted,
  },
}))
