import { useRouter } from 'expo-router'

import { changeAtOnce } from '@/lib/async/changeAtOnce'
import type { Activity, LegsMode } from '@/lib/records'
import { setLegsMode } from '@/lib/trips/plan'
import { TextLink } from '@/ui/buttons/TextLink'
import { notify } from '@/ui/toast/toast'

import { PlanRow } from './PlanRow'

const WORDING = {
  host: {
    title: 'Маршрут вносит организатор',
    forHost: 'Вы заполняете маршрут за всех. Можно отдать это участникам.',
    forGuest: 'Организатор заполнит маршрут сам.',
    switchOver: { label: 'Отдать', spoken: 'Отдать маршрут участникам' },
  },
  self: {
    title: 'Каждый вносит свой маршрут',
    forHost: 'Участники сами добавляют, как добираются. Общий маршрут вы всё равно можете задать.',
    forGuest: 'Добавьте, как добираетесь вы.',
    switchOver: { label: 'Заполню за всех', spoken: 'Заполнять маршрут за всех' },
  },
} satisfies Record<LegsMode, unknown>

interface Props {
  activity: Activity
  isHost: boolean
  /** Shows the mode before the service has it, and takes it back if it refuses. */
  onMode: (mode: LegsMode) => void
}

/** Who fills in the route. The host switches it; where everybody does, the others add their own leg here. */
export function LegsModeRow({ activity: { id, legsMode }, isHost, onMode }: Props) {
  const router = useRouter()
  const mode = legsMode === 'self' ? 'self' : 'host'
  const other = mode === 'self' ? 'host' : 'self'
  const { title, forHost, forGuest, switchOver } = WORDING[mode]

  const switchMode = () =>
    void changeAtOnce<LegsMode>({
      record: `legsMode:${id}`,
      from: mode,
      to: other,
      show: onMode,
      send: () => setLegsMode(id, other),
    }).catch(() => notify('Не получилось', 'Настройка маршрута не сохранилась. Проверьте связь.'))

  const addOwn = mode === 'self' && (
    <TextLink
      label="Добавить"
      spoken="Добавить свой отрезок маршрута"
      onPress={() => router.push({ pathname: '/activity/[id]/leg', params: { id, mine: '1' } })}
    />
  )

  return (
    <PlanRow
      emoji="🧭"
      title={title}
      detail={isHost ? forHost : forGuest}
      // The second half of a double tap must not switch back.
      action={isHost ? <TextLink key={mode} {...switchOver} onPress={switchMode} /> : addOwn}
    />
  )
}
