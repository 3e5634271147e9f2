import { StatusBar } from 'react-native'

export type SystemBar = Pick<typeof StatusBar, 'setHidden' | 'pushStackEntry' | 'popStackEntry'>

/** The bar with clock and battery, and its stack of style entries. */
export const systemBar: SystemBar = StatusBar
