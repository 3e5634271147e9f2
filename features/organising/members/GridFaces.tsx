import type { ReactElement } from 'react'
import { StyleSheet, View } from 'react-native'

import { openProfile } from '@/lib/people/person'
import { type Face, FaceRow } from '@/ui/faces/FaceRow'
import { ListBody } from '@/ui/screen/ListBody'

interface Props {
  faces: Face[]
  /** Both scroll with the faces. */
  above: ReactElement
  below: ReactElement
}

/** Everybody's face, three in a row. */
export function GridFaces({ faces, above, below }: Props) {
  return (
    <ListBody
      data={faces}
      numColumns={3}
      keyExtractor={({ id }) => id}
      renderItem={({ item }) => <GridCell face={item} />}
      ListHeaderComponent={above}
      ListFooterComponent={below}
    />
  )
}

function GridCell({ face }: { face: Face }) {
  const open = () => openProfile(face.id)
  return (
    <View style={styles.cell}>
      <FaceRow faces={[face]} align="start" size={56} onPress={face.slot ? undefined : open} />
    </View>
  )
}

const styles = StyleSheet.create({ cell: { alignItems: 'center', paddingBottom: 18 } })
