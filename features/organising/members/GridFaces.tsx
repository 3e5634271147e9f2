import type { ReactElement } from 'react'
import { StyleSheet } from 'react-native'

import { openProfile } from '@/lib/people/person'
import { type Face, FaceCell } from '@/ui/faces/FaceRow'
import { useNameSize } from '@/ui/faces/useNameSize'
import { ListBody } from '@/ui/screen/ListBody'

interface Props {
  faces: Face[]
  /** Both scroll with the faces. */
  above: ReactElement
  below: ReactElement
}

/** Everybody's face, three in a row. */
export function GridFaces({ faces, above, below }: Props) {
  const { fontSize, onLayout } = useNameSize(faces.map(({ name = '' }) => name))
  return (
    <ListBody
      data={faces}
      numColumns={3}
      keyExtractor={({ id }) => id}
      renderItem={({ item, index }) => (
        <FaceCell
          face={item}
          size={56}
          lean={0.5}
          fontSize={fontSize}
          style={styles.cell}
          onLayout={index === 0 ? onLayout : undefined}
          onPress={item.slot ? undefined : () => openProfile(item.id)}
        />
      )}
      ListHeaderComponent={above}
      ListFooterComponent={below}
    />
  )
}

const styles = StyleSheet.create({ cell: { paddingBottom: 18 } })
