import type { StatusBar } from 'react-native'

export type SystemBar = Pick<typeof StatusBar, 'setHidden' | 'pushStackEntry' | 'popStackEntry'>

/** A page has no such bar: every entry is taken and nothing is drawn. */
export const systemBar: SystemBar = {
  setHidden: () => {},
  pushStackEntry: entry => entry,
  popStackEntry: () => {},
}
