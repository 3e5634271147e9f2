/**
 * What the app draws with, each from its own file: the library's entry runs all of its elements, and the first screen
 * would wait for them.
 */
/* eslint-disable @typescript-eslint/no-require-imports -- their types are the entry's */
import type * as Library from 'react-native-svg'

export const Svg: typeof Library.Svg = require('react-native-svg/src/elements/Svg').default
export const Path: typeof Library.Path = require('react-native-svg/src/elements/Path').default
export const Circle: typeof Library.Circle = require('react-native-svg/src/elements/Circle').default
