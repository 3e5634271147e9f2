import type { Map as LibreMap } from 'maplibre-gl'
import { createContext, use, useLayoutEffect } from 'react'

import type { Coordinates } from '@/lib/records'

/** Where a point is drawn, from the map's top left corner. */
type Project = (point: Coordinates) => { x: number; y: number }

export const ShownMap = createContext<LibreMap | null>(null)

/** Calls `place` now and in every frame of a move, past React: a hundred pins must keep up with the finger. */
export function useProjection(place: (project: Project) => void): void {
  const map = use(ShownMap)
  useLayoutEffect(() => {
    if (!map) return
    const follow = () => place(({ lat, lng }) => map.project([lng, lat]))
    follow()
    return map.on('move', follow).unsubscribe
  }, [map, place])
}
