/** The way to a place: a rough time for each way to travel, and the directions themselves in a maps app. */
import { useLoad } from '@/lib/async/useLoad'
import { openLink } from '@/lib/device/links/openLink'
import { distanceMeters, type RouteMode, routeMinutes } from '@/lib/geo/geometry'
import { userCoordsOrNull } from '@/lib/geo/locationChoice'
import type { Coordinates } from '@/lib/records'
import { Pressable } from '@/ui/Pressable'
import { Header } from '@/ui/screen/Header'
import { Screen } from '@/ui/screen/Screen'
import { ScrollBody } from '@/ui/screen/ScrollBody'
import { Text } from '@/ui/Text'
import { PRESSED, raisedPill, TEXT, themedStyles } from '@/ui/theme'
import { notify } from '@/ui/toast/toast'

import { directionsLink, TRAVEL_WAYS, UNNAMED_PLACE } from './route/directions'

/**
 * `point` may be null but must be given. Without it there are no times, yet the rows still open
 * directions, which then have just the name to go by.
 */
interface Props {
  name?: string
  address?: string
  point: Coordinates | null
}

export function Route({ name, address, point }: Props) {
  const styles = useStyles()
  // The dependencies are the two numbers and not the object, so a new `point` with equal
  // coordinates doesn't count as a change. Without a point there is nothing to measure to, and the
  // user's position isn't asked for.
  const { data: position } = useLoad(() => userCoordsOrNull(), [point?.lat, point?.lng], {
    enabled: !!point,
    once: true,
  })
  // Null stands for "not known" and is kept apart from 0, which is a real distance. The checks
  // below therefore compare with null and don't test for truth.
  const meters = position && point ? distanceMeters(position, point) : null

  // A link that can't be opened rejects, and the catch turns that into a toast, so the press
  // leaves no unhandled rejection.
  const open = (mode: RouteMode) =>
    openLink(directionsLink(mode, point, name)).catch(() => notify('Не удалось открыть карты'))

  // An empty name falls back to UNNAMED_PLACE just as a missing one does, because of `||`.
  return (
    <Screen header={<Header title="Маршрут" />}>
      <ScrollBody style={styles.body}>
        <Text role="heading" level={2} style={styles.name}>
          {name || UNNAMED_PLACE}
        </Text>
        {!!address && <Text style={styles.address}>{address}</Text>}
        {TRAVEL_WAYS.map(({ mode, label }) => {
          // With 12 minutes the row shows «~12 мин» and is read out as «около 12 минут». Null and
          // 0 both leave the bare label, so a row never promises zero minutes. The hint under the
          // rows goes by `meters` instead and mentions the estimate whenever a distance is known.
          const minutes = meters === null ? null : routeMinutes(meters, mode)
          return (
            <Pressable
              key={mode}
              label={minutes ? `${label}, около ${minutes} минут` : label}
              onPress={() => open(mode)}
              style={({ pressed }) => [styles.way, pressed && PRESSED]}
            >
              <Text style={styles.label}>{label}</Text>
              {!!minutes && <Text style={styles.minutes}>{`~${minutes} мин`}</Text>}
            </Pressable>
          )
        })}
        <Text style={styles.hint}>
          {meters === null
            ? 'нажмите строку — откроется выбор карт'
            : 'время — ориентировочное, по прямой; нажмите строку — откроется выбор карт'}
        </Text>
      </ScrollBody>
    </Screen>
  )
}

const useStyles = themedStyles(theme => ({
  body: { gap: 12 },
  name: TEXT.headline(theme),
  address: { ...TEXT.lead(theme), marginTop: -8, marginBottom: 8 },
  way: {
    ...raisedPill(theme),
    minHeight: 58,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 22,
  },
  label: TEXT.title(theme),
  minutes: TEXT.plain(theme),
  hint: { ...TEXT.hint(theme), textAlign: 'center' },
}))
