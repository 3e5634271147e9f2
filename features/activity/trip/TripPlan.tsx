/** How everybody gets there, and where they stay. */
import { useRouter } from 'expo-router'
import { View } from 'react-native'

import { useLoad } from '@/lib/async/useLoad'
import { isGoneOrClosed } from '@/lib/client/api'
import { dotted } from '@/lib/text/dotted'
import { listLegs, listStays, stayWhen } from '@/lib/trips/plan'
import { TextLink } from '@/ui/buttons/TextLink'
import { Section } from '@/ui/cards/Section'
import { FailedRow } from '@/ui/states/FailedRow'
import { Spinner } from '@/ui/states/Spinner'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import type { ActivityPage } from '../frame/usePage'
import { LegRow } from './LegRow'
import { LegsModeRow } from './LegsModeRow'
import { PlanRow } from './PlanRow'

/**
 * Draws the plan from two independent loads, so legs can be shown while stays are still loading or
 * have failed, and the other way round. The section at the very end stands in only when there is
 * no leg, no stay and no failure to retry.
 */
export function TripPlan({ page: { activity, view, meId, change } }: { page: ActivityPage }) {
  const styles = useStyles()
  const router = useRouter()
  const { id } = activity
  const { isHost, joined } = view
  // Both again with every new record of the trip. Whoever leaves may not read them any more.
  const loads = [
    useLoad(() => listLegs(id), [id, joined], { follows: activity }),
    useLoad(() => listStays(id), [id, joined], { follows: activity }),
  ] as const
  // Missing data becomes an empty list, so loading, failed and truly empty look the same from here
  // on. The flags below are what tell them apart.
  const [{ data: legs = [] }, { data: stays = [] }] = loads
  // One load under way is enough for the spinner, so the plan is not called empty before both have
  // answered.
  const isLoading = loads.some(({ state }) => state === 'loading')
  // To those who don't go.
  const isClosed = loads.some(({ error }) => isGoneOrClosed(error))
  // A refusal for lack of access gets no retry row, because trying again would not change it; the
  // last section says instead that the plan opens to participants. Otherwise only the loads that
  // failed are repeated: if the stays failed and the legs came, just the stays are read again.
  const failed = isClosed ? [] : loads.filter(({ state }) => state === 'failed')

  // Each leg lands in exactly one of three groups: no userId means it is for everybody, otherwise
  // it is the viewer's or somebody else's. The check for a userId in own matters while meId is
  // undefined: a common leg without one would equal it and appear under «Вы» as well.
  const common = legs.filter(({ userId }) => !userId)
  const own = legs.filter(({ userId }) => userId && userId === meId)
  const others = legs.filter(({ userId }) => userId && userId !== meId)

  const note = (text: string) => <Text style={styles.note}>{text}</Text>
  // The wording goes by the role in the record, not by isHost: the owner reads that the plan is
  // empty, anybody else that it is being put together.
  const nothingYet = activity.myRole === 'owner' ? 'Пока пусто' : 'Составляется'
  const addCommon = (
    <TextLink
      label="Добавить"
      spoken="Добавить общий отрезок маршрута"
      onPress={() => router.push({ pathname: '/activity/[id]/leg', params: { id } })}
    />
  )

  return (
    <>
      {(common.length > 0 || isHost) && (
        <Section title="Маршрут" right={isHost ? addCommon : note('у всех')}>
          {common.map(leg => (
            <LegRow key={leg.id} activityId={id} leg={leg} canEdit={isHost} />
          ))}
        </Section>
      )}
      {own.length + others.length > 0 && (
        <Section title="Как добираются">
          {own.map(leg => (
            <LegRow key={leg.id} activityId={id} leg={leg} owner="Вы" canEdit />
          ))}
          {others.map(leg => (
            <LegRow key={leg.id} activityId={id} leg={leg} owner={leg.user?.name || 'Участник'} canEdit={false} />
          ))}
        </Section>
      )}
      {(isHost || joined) && (
        <View style={styles.mode}>
          <LegsModeRow activity={activity} isHost={isHost} onMode={legsMode => change({ legsMode })} />
        </View>
      )}
      {stays.length > 0 && (
        <Section title="Где живём">
          {stays.map(stay => (
            <PlanRow key={stay.id} emoji="🛏️" title={stay.title} detail={dotted(stayWhen(stay), stay.address)} />
          ))}
        </Section>
      )}
      {failed.length > 0 && (
        <FailedRow text="План не загрузился" onRetry={() => Promise.all(failed.map(({ reload }) => reload()))} />
      )}
      {failed.length + legs.length + stays.length === 0 && (
        <Section
          title="План поездки"
          right={isLoading ? <Spinner tone="muted" /> : note(isClosed ? 'Откроется участникам' : nothingYet)}
        />
      )}
    </>
  )
}

const useStyles = themedStyles(theme => ({
  note: TEXT.detail(theme),
  // Belongs to the legs above it: as near to them as they are to each other.
  mode: { marginTop: -4 },
}))
