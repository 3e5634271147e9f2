/** What one interest brings together: meetings, people, places and communities. */
import { router } from 'expo-router'

import { useUserPosition } from '@/features/discovery/useUserPosition'
import { Button } from '@/ui/buttons/Button'
import { BottomBar } from '@/ui/screen/BottomBar'
import { Header } from '@/ui/screen/Header'
import { Screen } from '@/ui/screen/Screen'
import { WhenLoaded } from '@/ui/states/WhenLoaded'

import { SectionList } from './interests/SectionList'
import { SectionTabs } from './interests/SectionTabs'
import { useInterest } from './interests/useInterest'

/**
 * `asPane` is set when the interest stands beside the list of interests, where there is nothing to
 * go back to, so the header drops its back button.
 */
export function InterestPane({ tag, asPane = false }: { tag: string; asPane?: boolean }) {
  const { page, section, openSection, loadMore, loadingMore } = useInterest(tag)
  // With mayAsk off, opening an interest doesn't bring up a request for the user's position.
  const me = useUserPosition({ mayAsk: false })
  // In the other sections this is false and the screen gets no footer. The tag goes along in the
  // route's parameters.
  const footer = section === 'communities' && (
    <BottomBar>
      <Button
        label="Завести сообщество"
        onPress={() => router.push({ pathname: '/community/edit', params: { tag } })}
      />
    </BottomBar>
  )
  // The tabs are up while the page still loads, without counts, and go away when it fails. The
  // list is keyed by section, so a switch mounts a fresh one that starts at the top instead of
  // keeping the scroll of the section before.
  return (
    <Screen header={<Header title={tag} noBack={asPane} />} footer={footer}>
      {page.state !== 'failed' && (
        <SectionTabs counts={page.data?.counts} open={section} asPane={asPane} onOpen={openSection} />
      )}
      <WhenLoaded of={page}>
        {sections => (
          <SectionList
            key={section}
            tag={tag}
            section={section}
            items={sections[section].items}
            me={me}
            loadingMore={loadingMore}
            onEndReached={loadMore}
          />
        )}
      </WhenLoaded>
    </Screen>
  )
}
