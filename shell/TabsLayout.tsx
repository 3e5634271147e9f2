import { Tabs } from 'expo-router/js-tabs'

import { useLayout } from '@/ui/screen/layout'
import { TabBar } from './navigation/TabBar'
import { TABS } from './navigation/tabs'

/** The home of the signed-in app. On a wide window the side navigation takes the place of the bar. */
export function TabsLayout() {
  const { wide } = useLayout()
  return (
    <Tabs screenOptions={{ headerShown: false }} tabBar={props => (wide ? null : <TabBar {...props} />)}>
      {Object.keys(TABS).map(name => (
        <Tabs.Screen key={name} name={name} />
      ))}
    </Tabs>
  )
}
