/** A row of faces, each with a first name and a short role under it. A face can also be an empty seat. */
import { type LayoutChangeEvent, View, type ViewStyle } from 'react-native'

import type { PersonBasics } from '@/lib/records'

import { Pressable } from '../Pressable'
import { Text, useTextScale } from '../Text'
import { DIMMED, Fonts, TEXT, themedStyles, Type } from '../theme'
import { Avatar } from './Avatar'
import { DashedCircle } from './DashedCircle'
import { fullWidth, useNameSize } from './useNameSize'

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
/** How far a name may reach over the side of an outer face, into the page's margin. */
const REACH = 8

export function FaceRow({ faces, onPress, size = 44, align = 'between' }: FaceRowProps) {
  const styles = useStyles()
  const scale = useTextScale()
  const names = faces.map(({ name = '' }) => name)
  const { fontSize, onLayout } = useNameSize(names)
  const isPacked = align === 'start'
  const isSpread = !isPacked && faces.length >= LEAST_SPREAD
  const widest = Math.min(Math.max(size + 22, fullWidth(names)), size + 36) * scale
  const cell = { flexBasis: isPacked ? widest : (size + 8) * scale, maxWidth: widest }
  return (
    <View style={[styles.row, isSpread && styles.spread]}>
      {faces.map((face, index) => (
        <FaceCell
          key={face.id}
          face={face}
          size={size}
          lean={isSpread ? index / (faces.length - 1) : 0}
          fontSize={fontSize}
          style={cell}
          onLayout={index === 0 ? onLayout : undefined}
          onPress={onPress && (() => onPress(face))}
        />
      ))}
    </View>
  )
}

/**
 * Where a face and the words under it stand in their cell: from 0, at its left edge, to 1. So the outer faces stand flush
 * with the text around, and a name that is wider than its face grows towards the others.
 */
const placeAt = (lean: number, size: number): ViewStyle => ({
  alignSelf: 'flex-start',
  left: `${lean * 100}%`,
  transform: [{ translateX: `${-lean * 100}%` }],
  minWidth: size + 2 * REACH,
  maxWidth: '100%',
  alignItems: 'center',
})

interface FaceCellProps {
  face: Face
  size: number
  lean: number
  fontSize: number
  style: ViewStyle
  onLayout?: (event: LayoutChangeEvent) => void
  onPress?: () => void
}

export function FaceCell({ face, size, lean, fontSize, style: width, onLayout, onPress }: FaceCellProps) {
  const styles = useStyles()
  const { name, role, state, slot, confirmed } = face
  const isSeat = slot !== undefined
  const label = [name, role].filter(Boolean).join(', ') || slot || ''
  const unseen = state === role ? undefined : state
  const style = [styles.cell, width]
  const place = placeAt(lean, size)
  const content = (
    <>
      <View style={place}>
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
      </View>
      {!!name && (
        <View style={place}>
          <Text numberOfLines={1} style={[styles.name, { fontSize }]}>
            {name}
          </Text>
        </View>
      )}
      {!!role && (
        <View style={place}>
          <Text style={styles.role}>{role}</Text>
        </View>
      )}
    </>
  )
  if (onPress) {
    return (
      <Pressable
        label={label}
        accessibilityHint={unseen}
        onLayout={onLayout}
        onPress={onPress}
        style={({ pressed }) => [style, pressed && DIMMED]}
      >
        {content}
      </Pressable>
    )
  }
  return (
    <View accessible role="group" aria-label={unseen ? `${label}, ${unseen}` : label} onLayout={onLayout} style={style}>
      {content}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  // What a narrow phone has no room for goes below.
  row: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 8, marginHorizontal: -REACH },
  spread: { justifyContent: 'space-between', maxWidth: 440 },
  cell: { flexGrow: 1, gap: 2 },
  slot: TEXT.strong(theme),
  name: { ...TEXT.plain(theme), lineHeight: 16 },
  // On as many lines as it takes: what matters may stand last.
  role: {
    fontFamily: Fonts.regular,
    fontSize: Type.caption,
    lineHeight: 14,
    textAlign: 'center',
    color: theme.muted,
  },
}))
