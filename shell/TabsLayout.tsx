import { useSegments } from 'expo-router'
import { Tabs } from 'expo-router/js-tabs'
import { StyleSheet, View, type ViewStyle } from 'react-native'

import { NewsMiniPlayer } from '@/features/news/NewsMiniPlayer'
import { useNewsOnScreen } from '@/features/news/onScreen'
import { usePageTitle } from '@/lib/device/window/pageTitle'
import { useLayout } from '@/ui/screen/layout'

import { CustomTabBar } from './navigation/CustomTabBar'
import { isTab, TABS } from './navigation/tabs'
import { withCrashBoundary } from './root/CrashBoundary'

/** A browser only lays the tab in front over the others: the keyboard would press their buttons unseen. */
const IN_FRONT = {}
const BEHIND = { visibility: 'hidden' } as ViewStyle

/** The home of the signed-in app. On a wide window the side navigation takes the place of the bar. */
export function TabsLayout() {
  const { wide } = useLayout()
  const [, tab = '']: string[] = useSegments()
  const isNews = useNewsOnScreen()
  usePageTitle(isNews ? 'Новости' : isTab(tab) ? TABS[tab].label : undefined)
  return (
    <Tabs
      layout={({ children, ...navigator }) => (
        // What lies at the bottom comes first: the keyboard would reach it only after every post.
        <View style={styles.barBelow}>
          {wide ? <NewsMiniPlayer /> : <CustomTabBar {...navigator} />}
          {children}
        </View>
      )}
      tabBar={() => null}
      screenLayout={withCrashBoundary}
      screenOptions={({ navigation, route }) => {
        const { routes, index } = navigation.getState()
        return { headerShown: false, sceneStyle: routes[index]?.key === route.key ? IN_FRONT : BEHIND }
      }}
    >
      {Object.keys(TABS).map(name => (
        <Tabs.Screen key={name} name={name} />
      ))}
    </Tabs>
  )
}

const styles = StyleSheet.create({ barBelow: { flex: 1, flexDirection: 'column-reverse' } })
