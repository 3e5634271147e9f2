import { AccessibilityInfo } from 'react-native'

import { createStore, useStore } from '@/lib/async/store'

const isReduced = createStore(false)

void AccessibilityInfo.isReduceMotionEnabled().then(isReduced.set)
AccessibilityInfo.addEventListener('reduceMotionChanged', isReduced.set)

/** Whether the user has asked for less motion. Reanimated's own hook would have the first screen load all of it. */
export const useReducedMotion = (): boolean => useStore(isReduced)
