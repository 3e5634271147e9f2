import { useNavigation, useNavigationContainerRef } from 'expo-router'
import { CommonActions, type NavigationProp, type ParamListBase } from 'expo-router/react-navigation'
import { useEffect } from 'react'

import { leaveHistoryToRouter, reloadPage } from '@/lib/device/window/pageHistory'

type ResetState = Parameters<typeof CommonActions.reset>[0]

/**
 * Keeps the root layout mounted while the browser walks its history. For a page that the router doesn't remember
 * (after Forward, or Back after a reload) it builds the whole state from the address, the root's own route included.
 * A new root would start the app again and lose that address while the session loads.
 */
export function useLastingRoot(): void {
  const navigation = useNavigation<NavigationProp<ParamListBase>>()
  const container = useNavigationContainerRef()
  useEffect(() => leaveHistoryToRouter(), [])
  useEffect(
    () =>
      navigation.addListener('beforeRemove', event => {
        const { type, payload } = event.data.action
        const root = navigation.getState().routes[0]
        const next = type === 'RESET' ? (payload as ResetState)?.routes[0] : undefined
        if (!root || next?.name !== root.name) return
        event.preventDefault()
        // While fonts or session are loading, there is no stack yet that could take the address.
        const hasStack = !!container.getRootState().routes[0]?.state
        if (hasStack) navigation.reset({ routes: [{ ...next, key: root.key }] })
        else reloadPage()
      }),
    [navigation, container],
  )
}
