import { View, type ViewProps } from 'react-native'

/** Android drops a view that draws nothing, unless told otherwise. */
const LIVE = { 'aria-live': 'polite', collapsable: false } as const

/** A screen reader says what appears or changes in it. One that comes with its words has to be an `alert`. */
export const LiveRegion = (props: ViewProps) => <View {...LIVE} {...props} />
