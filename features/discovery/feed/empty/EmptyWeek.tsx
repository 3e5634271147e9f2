/*
 * Draws the screen for a week without meetings: the strip of days from `now`, a call to gather
 * people, and meetings from farther away. Creating starts either from the plain form or, through
 * the card, from a filled-in template. `FeedEmptyActions` is told to leave out its buttons, since
 * the same two already stand above it.
 */
import { useRouter } from 'expo-router'

import { weekDays } from '@/lib/activities/phases'
import { dayKey } from '@/lib/text/format'
import { DashedCard } from '@/ui/cards/DashedCard'
import { WeekStrip } from '@/ui/pills/WeekStrip'
import { EmptyAction } from '@/ui/states/EmptyAction'

import { createOffered, THURSDAY_MORNING } from '../../cards/createOffered'
import { FeedEmptyActions } from './FeedEmptyActions'
import { inviteOwn } from './inviteOwn'

/**
 * Both the title on the card and what `createOffered` receives, so the user gets the meeting that
 * was shown.
 */
const TEMPLATE = 'Кофе и нетворкинг'

/** A week without any meeting nearby, and how to change that. */
export function EmptyWeek({ now, hideDistance }: { now: number; hideDistance: boolean }) {
  const router = useRouter()
  const create = () => router.push('/create')
  return (
    <>
      <WeekStrip days={weekDays(now)} selectedKey={dayKey(now)} />
      <EmptyAction
        title="Пока пусто"
        body="Рядом пока нет встреч. Соберите первую — вот шаблон на ближайший четверг."
        primary={{ label: 'Собрать встречу', onPress: create }}
        secondary={{ label: 'Позвать своих', onPress: inviteOwn }}
      >
        <DashedCard
          eyebrow="Чт · 8:30 · 6 мест"
          title={TEMPLATE}
          hint="Заполнили за вас — можно не менять"
          onPress={() => createOffered(TEMPLATE, THURSDAY_MORNING)}
        />
      </EmptyAction>
      <FeedEmptyActions onlyFarther hideDistance={hideDistance} />
    </>
  )
}
