import { FlashList } from '@shopify/flash-list'
import { type ReactElement, use } from 'react'
import { StyleSheet, View } from 'react-native'

import { openProfile } from '@/lib/people/person'
import { type Face, FaceRow } from '@/ui/faces/FaceRow'
import { ListCell } from '@/ui/lists/ListCell'
import { BodyInsets } from '@/ui/screen/Screen'

interface Props {
  faces: Face[]
  /** Both scroll with the faces. */
  above: ReactElement
  below: ReactElement
}

/** Everybody's face, three in a row. */
export function GridFaces({ faces, above, below }: Props) {
  const bottom = use(BodyInsets)?.bottom ?? 0
  return (
    <FlashList
      data={faces}
      numColumns={3}
      keyExtractor={({ id }) => id}
      renderItem={({ item }) => <GridCell face={item} />}
      CellRendererComponent={ListCell}
      ListHeaderComponent={above}
      ListFooterComponent={below}
      maintainVisibleContentPosition={{ disabled: true }}
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={{ paddingHorizontal: 20, paddingBottom: bottom + 24 }}
    />
  )
}

function GridCell({ face }: { face: Face }) {
  const open = () => openProfile(face.id)
  return (
    <View style={styles.cell}>
      <FaceRow faces={[face]} size={56} onPress={face.slot ? undefined : open} />
    </View>
  )
}

const styles = StyleSheet.create({ cell: { alignItems: 'center', paddingBottom: 18 } })
