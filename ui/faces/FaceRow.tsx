/** A row of faces, each with a first name and a short role under it. A face can also be an empty seat. */
import { View } from 'react-native'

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
  /** Makes the face an empty seat: a dashed circle with this text, which may be empty. */
  slot?: string
}

interface FaceRowProps {
  faces: Face[]
  /** Without it the faces take no press. */
  onPress?: (face: Face) => void
  /** Diameter of each face. */
  size?: number
  align?: 'between' | 'start'
}

/** A few faces spread over a whole row would look lost. */
const LEAST_SPREAD = 4

export function FaceRow({ faces, onPress, size = 44, align = 'between' }: FaceRowProps) {
  const styles = useStyles()
  const isPacked = align === 'start' || faces.length < LEAST_SPREAD
  return (
    <View style={[styles.row, isPacked ? styles.packed : styles.spread]}>
      {faces.map(face => (
        <FaceCell key={face.id} face={face} size={size} onPress={onPress && (() => onPress(face))} />
      ))}
    </View>
  )
}

function FaceCell({ face, size, onPress }: { face: Face; size: number; onPress?: () => void }) {
  const styles = useStyles()
  const { name, role, slot, confirmed } = face
  const isSeat = slot !== undefined
  const label = [name, role].filter(Boolean).join(', ') || slot || ''
  const width = (size + (isSeat ? 30 : 10)) * useTextScale()
  const style = [styles.cell, { width }]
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
      {!!name && <FittedName key={name} name={name} width={width} />}
      {!!role && <Text style={styles.role}>{role}</Text>}
    </>
  )
  if (onPress) {
    return (
      <Pressable label={label} onPress={onPress} style={({ pressed }) => [style, pressed && DIMMED]}>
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
  packed: { justifyContent: 'flex-start', columnGap: 12 },
  // The outer faces stand flush with the text around them.
  spread: { justifyContent: 'space-between', marginHorizontal: -5 },
  cell: { alignItems: 'center', gap: 2, flexShrink: 0 },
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
