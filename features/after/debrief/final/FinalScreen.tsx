/*
 * Closes the debrief with thanks and, where it fits, offers another meeting with the same people.
 * The result of repeatOffer switches the title, the card and the footer together: with an offer
 * they show OfferCard and OfferActions, without one a plain «Готово». Below that, people outside
 * the user's circle get a CircleCard each, whether or not there is an offer.
 */
import { useRouter } from 'expo-router'
import { useState } from 'react'

import { clockLabel } from '@/lib/activities/phases'
import type { Activity, DebriefView, Series } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { longDate } from '@/lib/text/format'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { BackBar } from '@/ui/screen/BackBar'
import { BottomBar } from '@/ui/screen/BottomBar'
import { goBack } from '@/ui/screen/goBack'
import { Screen } from '@/ui/screen/Screen'
import { StepBody } from '@/ui/steps/StepBody'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { Question } from '../controls/Question'
import { StepTitle } from '../controls/StepTitle'
import { CircleCard } from './CircleCard'
import { OfferCard } from './OfferCard'
import { type RepeatOffer, repeatOffer } from './repeatOffer'

interface Props {
  view: DebriefView
  /**
   * Null or a score below 4 makes repeatOffer return null, so the plain thanks are shown.
   */
  repeatScore: number | null
  meeting?: Pick<Activity, 'place' | 'capacity'>
  circleIds: ReadonlySet<string>
  /**
   * Undefined and null differ in repeatOffer: undefined leaves the date out, while null counts the
   * weekly dates from the meeting itself.
   */
  series?: Series | null
}

/** Thanks for a completed debrief, and two ways to keep these people: another meeting, and the circle. */
export function FinalScreen({ view, repeatScore, meeting, circleIds, series }: Props) {
  const styles = useStyles()
  // What is known later would move the page under a finger.
  const [offer] = useState(() => repeatOffer(view, repeatScore, series))
  // Worked out on every render, unlike the offer, so somebody who turns up in circleIds drops out
  // of the list. With nobody left, the whole question is omitted.
  const strangers = view.people.filter(({ id }) => !circleIds.has(id))
  return (
    <Screen
      header={<BackBar subtitle={`${view.activity.title} · спасибо за разбор`} />}
      footer={
        <BottomBar>
          {offer ? <OfferActions {...offer} /> : <PrimaryAction size="lg" label="Готово" onPress={goBack} />}
        </BottomBar>
      }
    >
      <StepBody style={styles.body}>
        <StepTitle title={offer ? 'Собрать этих же снова?' : 'Спасибо, разбор готов'} />
        {offer && (
          <>
            <OfferCard people={view.people} date={offer.date} meeting={meeting} />
            <Text style={styles.note}>Приглашение уйдёт отмеченным. Записаны будут только те, кто ответит.</Text>
          </>
        )}
        {strangers.length > 0 && (
          <Question title="Добавить в круг">
            {strangers.map(person => (
              <CircleCard key={person.id} person={person} />
            ))}
          </Question>
        )}
      </StepBody>
    </Screen>
  )
}

/**
 * Takes the offer's fields as props. With a date, the main button spells out the day, the clock
 * time and «Взять»; without one it only names the act.
 */
function OfferActions({ date, href }: RepeatOffer) {
  // The main button uses replace, so the wizard takes the place of this route and going back from
  // there doesn't land on a finished debrief.
  const router = useRouter()
  const label = date ? dotted(longDate(date), clockLabel(date), 'Взять') : 'Собрать этих же снова'
  return (
    <>
      <PrimaryAction size="lg" label={label} onPress={() => router.replace(href)} />
      <SecondaryAction size="lg" label="Не сейчас" onPress={goBack} />
    </>
  )
}

const useStyles = themedStyles(theme => ({
  body: { gap: 16 },
  note: TEXT.hint(theme),
}))
