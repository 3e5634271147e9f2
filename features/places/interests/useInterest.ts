/** One interest's page: its counts, the open section, and the further pages of each section. */
import { useEffect, useRef, useState } from 'react'

import { renewed, useChangedActivities } from '@/lib/activities/useChangedActivities'
import { useLoad } from '@/lib/async/useLoad'
import { withoutKnown } from '@/lib/async/usePages'
import { getInterest, getInterestSection, SECTIONS } from '@/lib/people/interestPages'
import type { InterestSection } from '@/lib/records'

export function useInterest(tag: string) {
  const [section, setSection] = useState<InterestSection>('activities')
  const [loadingMore, setLoadingMore] = useState(false)
  // A list may report its end twice before the next drawing.
  const isAsking = useRef(false)
  const page = useLoad(() => getInterest(tag), [tag], {
    once: true,
    onLoaded: ({ counts }) => setSection(open => SECTIONS.find(name => counts[name] > 0) ?? open),
  })

  const { amend, askedAt } = page
  const changedSince = useChangedActivities()
  useEffect(() => {
    const changed = changedSince(askedAt)
    amend(({ activities, ...others }) => {
      const items = renewed(activities.items, changed, () => true)
      return { ...others, activities: { ...activities, items } }
    })
  }, [amend, askedAt, changedSince])

  const loadMore = async () => {
    const cursor = page.data?.[section].nextCursor
    if (!cursor || isAsking.current) return
    isAsking.current = true
    setLoadingMore(true)
    // The same page is asked for when the user comes to the end anew.
    const next = await getInterestSection(tag, section, cursor).catch(() => null)
    isAsking.current = false
    setLoadingMore(false)
    if (!next) return
    amend(shown => {
      const known = shown[section].items
      const items = [...known, ...withoutKnown<{ id: string }>(next.items, known)]
      return { ...shown, [section]: { items, nextCursor: next.nextCursor } }
    })
  }

  return { page, section, openSection: setSection, loadMore, loadingMore }
}
