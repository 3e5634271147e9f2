/** The tour as steps of the full way: a newcomer only looks, there is nothing to answer. */
import { StyleSheet, View } from 'react-native'

import { StepShell } from '@/features/onboarding/StepShell'

import { CardBullets } from './CardBullets'
import { CARDS, type TourCard } from './cards'
import { TourDemo } from './TourDemo'

export function TourStep({ card }: { card: TourCard }) {
  return (
    <StepShell step={card.step} title={card.title} subtitle={card.subtitle} onNext={() => {}} centered>
      <View style={styles.card}>
        <TourDemo kind={card.demo} />
        <CardBullets bullets={card.bullets} />
      </View>
    </StepShell>
  )
}

export const TourJoinStep = () => <TourStep card={CARDS[0]} />
export const TourCheckinStep = () => <TourStep card={CARDS[1]} />
export const TourReputationStep = () => <TourStep card={CARDS[2]} />
export const TourChatStep = () => <TourStep card={CARDS[3]} />
export const TourBillStep = () => <TourStep card={CARDS[4]} />
export const TourCircleStep = () => <TourStep card={CARDS[5]} />

const styles = StyleSheet.create({ card: { gap: 24 } })
