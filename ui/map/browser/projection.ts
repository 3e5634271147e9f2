import type { Map as LibreMap } from 'maplibre-gl'
import { createContext, type RefObject, use, useEffect, useLayoutEffect, useRef } from 'react'

import type { Coordinates } from '@/lib/records'

/** Where a point is drawn, from the map's top left corner. */
type Project = (point: Coordinates) => { x: number; y: number }

interface Shown {
  map: LibreMap
  coveredRight: number
}

export const ShownMap = createContext<Shown | null>(null)

/** Calls `place` now and in every frame of a move, past React: a hundred pins must keep up with the finger. */
export function useProjection(place: (project: Project) => void): void {
  const map = use(ShownMap)?.map
  useLayoutEffect(() => {
    if (!map) return
    const follow = () => place(({ lat, lng }) => map.project([lng, lat]))
    follow()
    return map.on('move', follow).unsubscribe
  }, [map, place])
}

/** For what lies on the map: while nobody sees any of it, the keyboard and screen readers pass it by. */
export function useOnlyInSight(): RefObject<HTMLDivElement | null> {
  const { map, coveredRight = 0 } = use(ShownMap) ?? {}
  const element = useRef<HTMLDivElement>(null)
  useEffect(() => {
    if (!map || !element.current) return
    const watch = new IntersectionObserver(
      changes => changes.forEach(({ target, isIntersecting }) => target.toggleAttribute('inert', !isIntersecting)),
      { root: map.getContainer(), rootMargin: `0px ${-coveredRight}px 0px 0px` },
    )
    watch.observe(element.current)
    return () => watch.disconnect()
  }, [map, coveredRight])
  return element
}
