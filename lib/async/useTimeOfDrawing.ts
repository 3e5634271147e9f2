/**
 * The present moment, anew at each drawing but never the cause of one (that is `useNow`). It has to be a hook: the
 * compiler would keep the first result of a plain call for as long as its arguments stay the same.
 *
 * It belongs beside the load that draws the screen. What lies below gets the moment as a prop: with the same props, the
 * compiler would not draw it again.
 */
export const useTimeOfDrawing = (): number => Date.now()
