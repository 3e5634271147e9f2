/*
 * Gives a SectionList the paddings and top edge of `useBodyScroll`. The hook's `props` come last,
 * so its scroll handler stands, and passes events on to the caller's.
 */
import { SectionList, type SectionListProps } from 'react-native'

import { type BodyStyle, useBodyScroll } from './useBodyScroll'

interface Props<Item, Section> extends Omit<SectionListProps<Item, Section>, 'style' | 'contentContainerStyle'> {
  style?: BodyStyle
}

/** As `ListBody`, for rows under headings. */
export function SectionBody<Item, Section>({ style, ...list }: Props<Item, Section>) {
  const { edge, props } = useBodyScroll(style, list.onScroll)
  return (
    <>
      {edge}
      <SectionList stickySectionHeadersEnabled={false} {...list} {...props} />
    </>
  )
}
