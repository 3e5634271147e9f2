/** Faces to mark on or off, in columns. The screen keeps the set of those that are on. */
import { memo } from 'react'
import { View } from 'react-native'

import { useLatest } from '@/lib/async/useLatest'

import { Pressable } from '../Pressable'
import { Text } from '../Text'
import { DIMMED, TEXT, themedStyles, Type } from '../theme'
import { FaceDot, type GridFace } from './FaceDot'
import { useNameSize } from './useNameSize'

interface FaceGridProps {
  faces: GridFace[]
  /** Ids of the faces marked on. */
  on: ReadonlySet<string>
  /** Without it the faces take no press. */
  onToggle?: (face: GridFace) => void
  size?: number
  columns?: number
  dashedOff?: boolean
}

/** With more of them the names reach into the page's margin. */
const ROOMY_COLUMNS = 4

export function FaceGrid({ faces, on, onToggle, size = 64, columns = 3, dashedOff }: FaceGridProps) {
  const styles = useStyles()
  const toggle = useLatest((face: GridFace) => onToggle?.(face))
  const { fontSize, onLayout } = useNameSize(
    faces.flatMap(({ name }) => name.split(' ')),
    columns,
  )
  return (
    <View onLayout={onLayout} style={[styles.grid, columns > ROOMY_COLUMNS && styles.crowded]}>
      {faces.map(face => (
        <FaceCell
          key={face.id}
          {...face}
          isOn={on.has(face.id)}
          onToggle={onToggle && toggle}
          size={size}
          columns={columns}
          fontSize={fontSize}
          dashedOff={dashedOff}
        />
      ))}
    </View>
  )
}

interface FaceCellProps extends GridFace, Omit<FaceGridProps, 'faces' | 'on'> {
  isOn: boolean
  size: number
  columns: number
  fontSize: number
}

/** Of hundreds of faces, a press draws one anew: so it takes the face's fields, as most lists are made anew each time. */
const FaceCell = memo(function FaceCell({
  isOn,
  onToggle,
  size,
  columns,
  fontSize,
  dashedOff,
  ...face
}: FaceCellProps) {
  const styles = useStyles()
  return (
    <Pressable
      role="switch"
      aria-checked={isOn}
      label={`${face.name}: ${isOn ? 'с отметкой' : 'без отметки'}`}
      // Of others it says once more that they have no mark.
      accessibilityHint={isOn ? face.caption : undefined}
      testID={`face-${face.id}`}
      disabled={!onToggle || face.fixed}
      onPress={() => onToggle?.(face)}
      style={({ pressed }) => [styles.cell, { width: `${100 / columns}%` }, pressed && DIMMED]}
    >
      <FaceDot face={face} on={isOn} size={size} dashedOff={dashedOff} />
      <Text numberOfLines={2} style={[styles.name, { fontSize }]}>
        {face.name}
      </Text>
      {!!face.caption && (
        <Text numberOfLines={1} style={[styles.caption, { fontSize: Math.min(fontSize, Type.caption) }]}>
          {face.caption}
        </Text>
      )}
    </Pressable>
  )
})

const useStyles = themedStyles(theme => ({
  grid: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 14 },
  // Small faces spread across a tablet would look lost.
  crowded: { maxWidth: 500, marginHorizontal: -8 },
  cell: { alignItems: 'center', gap: 4 },
  name: { ...TEXT.plain(theme), maxWidth: '100%', lineHeight: 16, textAlign: 'center' },
  caption: { ...TEXT.caption(theme), maxWidth: '95%', lineHeight: 14, marginTop: -2 },
}))
