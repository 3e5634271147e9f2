import { FlashList, type FlashListProps, type FlashListRef } from '@shopify/flash-list'
import { type Ref, use } from 'react'

import { ListCell } from '../lists/ListCell'
import { BodyInsets } from './Screen'

/** As `ScrollBody`, for rows that can grow in number: it draws only those in sight. */
export function ListBody<Item>(list: FlashListProps<Item> & { ref?: Ref<FlashListRef<Item>> }) {
  const { top = 0, bottom = 0 } = use(BodyInsets) ?? {}
  return (
    <FlashList
      keyboardShouldPersistTaps="handled"
      CellRendererComponent={ListCell}
      maintainVisibleContentPosition={{ disabled: true }}
      contentContainerStyle={{ paddingHorizontal: 20, paddingTop: top, paddingBottom: bottom + 24 }}
      {...list}
    />
  )
}
