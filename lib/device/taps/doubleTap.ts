/**
 * What counts as a double tap. Its first tap may close, move or replace a control; the second one was not meant for
 * whatever has come under the finger then. `secondTap` keeps it from there, in each platform's own way.
 */
import type { GestureResponderEvent } from 'react-native'

export const DOUBLE_TAP_MS = 500
/** How far from the first tap the second may land, in points. */
export const DOUBLE_TAP_REACH = 20

/** Hears of every press and says whether it counts. `control` is the same object for all presses of one control. */
export type AdmitPress = (event: GestureResponderEvent | undefined, control: object) => boolean
