/** Faces to mark on or off, in columns. The screen keeps the set of those that are on. */
import { memo } from 'react'
import { View } from 'react-native'

import { Pressable } from '../Pressable'
import { Text } from '../Text'
import { DIMMED, TEXT, themedStyles } from '../theme'
import { FaceDot, type GridFace } from './FaceDot'
import { FittedName } from './FittedName'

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

export function FaceGrid({ faces, on, onToggle, size = 64, columns = 3, dashedOff }: FaceGridProps) {
  const styles = useStyles()
  return (
    <View style={styles.grid}>
      {faces.map(face => (
        <FaceCell
          key={face.id}
          face={face}
          isOn={on.has(face.id)}
          onToggle={onToggle}
          size={size}
          columns={columns}
          dashedOff={dashedOff}
        />
      ))}
    </View>
  )
}

interface FaceCellProps extends Omit<FaceGridProps, 'faces' | 'on'> {
  face: GridFace
  isOn: boolean
  size: number
  columns: number
}

/** Of hundreds of faces, a press draws one anew. */
const FaceCell = memo(function FaceCell({ face, isOn, onToggle, size, columns, dashedOff }: FaceCellProps) {
  const styles = useStyles()
  return (
    <Pressable
      role="switch"
      aria-checked={isOn}
      label={`${face.name}: ${isOn ? 'с отметкой' : 'без отметки'}`}
      testID={`face-${face.id}`}
      disabled={!onToggle || face.fixed}
      onPress={() => onToggle?.(face)}
      style={({ pressed }) => [styles.cell, { width: `${100 / columns}%` }, pressed && DIMMED]}
    >
      <FaceDot face={face} on={isOn} size={size} dashedOff={dashedOff} />
      <FittedName key={face.name} name={face.name} />
      {!!face.caption && (
        <Text style={styles.caption} numberOfLines={1}>
          {face.caption}
        </Text>
      )}
    </Pressable>
  )
})

const useStyles = themedStyles(theme => ({
  grid: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 14 },
  cell: { alignItems: 'center', gap: 4, paddingHorizontal: 2 },
  caption: { ...TEXT.caption(theme), maxWidth: '95%' },
}))
