/** The ways to the place and to its people. */
import { router } from 'expo-router'
import { StyleSheet, View } from 'react-native'

import { openLink } from '@/lib/device/links/openLink'
import { withScheme } from '@/lib/text/links'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'

import { instagramNick, openInstagram } from './instagram'
import type { PlaceState } from './usePlace'

/**
 * A call or a site that cannot be opened is passed over in silence, while `openInstagram` tells of
 * its own failure.
 */
const ignore = () => {}

export function Contacts({ placeId, place: { details, point, title } }: { placeId: string; place: PlaceState }) {
  const { address, phone, website } = details ?? {}
  // An address alone does not bring up the row, since it has no button of its own and only goes
  // along with the route.
  if (!point && !phone && !website) return null
  const openRoute = () =>
    router.push({
      pathname: '/route/[placeId]',
      params: { placeId, name: title, ...point, ...(address && { address }) },
    })
  return (
    <View style={styles.row}>
      {point && <SecondaryAction size="sm" label="Маршрут" onPress={openRoute} />}
      {!!phone && (
        <SecondaryAction
          size="sm"
          label="Позвонить"
          onPress={() => openLink(`tel:${phone.replace(/\s/g, '')}`, { scheme: 'tel' }).catch(ignore)}
        />
      )}
      {!!website && <SiteButton link={withScheme(website)} />}
    </View>
  )
}

/**
 * A link to a profile shows its nick and tries the app with the link as the other way; any other
 * link opens as a plain site.
 */
function SiteButton({ link }: { link: string }) {
  const nick = instagramNick(link)
  return (
    <SecondaryAction
      size="sm"
      label={nick ? `@${nick}` : 'Сайт'}
      labelLines={1}
      onPress={() => (nick ? openInstagram(nick, link) : openLink(link).catch(ignore))}
      style={styles.site}
    />
  )
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  site: { maxWidth: '100%' },
})
