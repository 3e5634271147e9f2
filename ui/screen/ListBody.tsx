/*
 * Joins FlashList to the scrolling that the bodies of a `Screen` share: `useBodyScroll` turns
 * `style` into content paddings and supplies the edge drawn before the list.
 */
import { FlashList, type FlashListProps, type FlashListRef } from '@shopify/flash-list'
import type { Ref } from 'react'

import { ListCell } from '../lists/ListCell'
import { type BodyStyle, useBodyScroll } from './useBodyScroll'

interface Props<Item> extends Omit<FlashListProps<Item>, 'style' | 'contentContainerStyle'> {
  ref?: Ref<FlashListRef<Item>>
  style?: BodyStyle
}

/** As `ScrollBody`, for rows that can grow in number: it draws only those in sight. */
export function ListBody<Item>({ style, ...list }: Props<Item>) {
  // `props` is spread after `list`, so the caller's `onScroll` is heard only because the hook
  // calls it.
  const { edge, props } = useBodyScroll(style, list.onScroll)
  return (
    <>
      {edge}
      <FlashList
        keyboardShouldPersistTaps="handled"
        CellRendererComponent={ListCell}
        maintainVisibleContentPosition={{ disabled: true }}
        {...list}
        {...props}
      />
    </>
  )
}
