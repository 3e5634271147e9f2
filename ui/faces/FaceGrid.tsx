/** Faces to mark on or off, in columns. The screen keeps the set of those that are on. */
import { View } from 'react-native'

import { Pressable } from '../Pressable'
import { Text } from '../Text'
import { DIMMED, TEXT, themedStyles } from '../theme'
import { FaceDot, type GridFace } from './FaceDot'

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
      {faces.map(face => {
        const isOn = on.has(face.id)
        return (
          <Pressable
            key={face.id}
            role="switch"
            aria-checked={isOn}
            label={`${face.name}: ${isOn ? 'отмечен' : 'не отмечен'}`}
            testID={`face-${face.id}`}
            disabled={!onToggle || face.fixed}
            onPress={() => onToggle?.(face)}
            style={({ pressed }) => [styles.cell, { width: `${100 / columns}%` }, pressed && DIMMED]}
          >
            <FaceDot face={face} on={isOn} size={size} dashedOff={dashedOff} />
            <Text style={styles.name} numberOfLines={1}>
              {face.name}
            </Text>
            {!!face.caption && (
              <Text style={styles.caption} numberOfLines={1}>
                {face.caption}
              </Text>
            )}
          </Pressable>
        )
      })}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  grid: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 14 },
  cell: { alignItems: 'center', gap: 4 },
  name: { ...TEXT.smallLabel(theme), maxWidth: '90%' },
  caption: { ...TEXT.caption(theme), maxWidth: '95%' },
}))
