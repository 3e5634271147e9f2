import { Gesture } from 'react-native-gesture-handler'
import { clamp, useSharedValue, withTiming } from 'react-native-reanimated'
import { scheduleOnRN } from 'react-native-worklets'

import { type DragOwner, dragOwner, type DragStart, hidesOnRelease } from './dragRules'
import { type Sheet, SLIDE } from './useSheet'

/** The drag of the sheet. It runs on the UI thread, and React hears only how it has ended. */
export function useSheetDrag({ sheetY, sheetTravel, setSheetHidden }: Sheet, enabled: boolean) {
  const listAtTop = useSharedValue(true)
  const start = useSharedValue<DragStart>({ fingerY: 0, sheetY: 0, listAtTop: true })
  const owner = useSharedValue<DragOwner>('undecided')
  // In the window: the gesture's own translation leaves out the way to its start.
  const touchY = useSharedValue(0)
  const grabY = useSharedValue(0)

  const drag = Gesture.Pan()
    .withTestId('map-sheet')
    .enabled(enabled)
    .activeOffsetY([-12, 12])
    .failOffsetX([-24, 24])
    .onBegin(({ absoluteY }) => {
      touchY.set(absoluteY)
    })
    .onStart(({ y }) => {
      start.set({ fingerY: y, sheetY: sheetY.get(), listAtTop: listAtTop.get() })
      owner.set('undecided')
    })
    .onUpdate(({ absoluteY }) => {
      if (owner.get() === 'undecided') {
        owner.set(dragOwner(start.get(), absoluteY - touchY.get()))
        grabY.set(absoluteY)
      }
      if (owner.get() === 'sheet') sheetY.set(clamp(start.get().sheetY + absoluteY - grabY.get(), 0, sheetTravel))
    })
    .onEnd(speed => {
      if (owner.get() !== 'sheet') return
      const hides = hidesOnRelease(sheetY.get(), sheetTravel, speed)
      sheetY.set(withTiming(hides ? sheetTravel : 0, SLIDE))
      scheduleOnRN(setSheetHidden, hides)
    })

  return { drag, listAtTop }
}
