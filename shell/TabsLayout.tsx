import { useSegments } from 'expo-router'
import { Tabs } from 'expo-router/js-tabs'

import { NewsMiniPlayer } from '@/features/news/NewsMiniPlayer'
import { usePageTitle } from '@/lib/device/window/pageTitle'
import { useLayout } from '@/ui/screen/layout'

import { CustomTabBar } from './navigation/CustomTabBar'
import { isTab, TABS } from './navigation/tabs'
import { withCrashBoundary } from './root/CrashBoundary'

/** The home of the signed-in app. On a wide window the side navigation takes the place of the bar. */
export function TabsLayout() {
  const { wide } = useLayout()
  const [, tab = '']: string[] = useSegments()
  usePageTitle(isTab(tab) ? TABS[tab].label : undefined)
  return (
    <>
      <Tabs
        screenLayout={withCrashBoundary}
        screenOptions={{ headerShown: false }}
        tabBar={props => (wide ? null : <CustomTabBar {...props} />)}
      >
        {Object.keys(TABS).map(name => (
          <Tabs.Screen key={name} name={name} />
        ))}
      </Tabs>
      {wide && <NewsMiniPlayer />}
    </>
  )
}
