/** The bar under the tabs that shows what is playing and opens the playlist. */
import { usePathname } from 'expo-router'
import { useState } from 'react'

import { NewsPlaylist } from './controls/NewsPlaylist'
import { PlayerBar } from './controls/PlayerBar'
import { useNewsOnScreen } from './onScreen'
import { useHasAudio } from './player/playback'

interface Props {
  /** Free space under its content. */
  clearance?: number
}

export function NewsMiniPlayer({ clearance = 0 }: Props) {
  const hasAudio = useHasAudio()
  const isNewsOnScreen = useNewsOnScreen()
  const [isOpen, setIsOpen] = useState(false)
  const pathname = usePathname()
  const [lastPath, setLastPath] = useState(pathname)
  // The player belongs to no tab: its sheet would lie over the one to which Back or a push leads.
  if (pathname !== lastPath) {
    setLastPath(pathname)
    setIsOpen(false)
  }
  const hasBar = hasAudio || isNewsOnScreen
  // An open sheet outlasts the bar, which goes away between two posts too.
  return (
    <>
      {hasBar && <PlayerBar clearance={clearance} onOpen={() => setIsOpen(true)} />}
      {(hasBar || isOpen) && <NewsPlaylist visible={isOpen} onClose={() => setIsOpen(false)} />}
    </>
  )
}
