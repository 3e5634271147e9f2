/*
 * Fills the circle's screen while nobody is in the list: three dashed circles as empty seats, a
 * line on how the circle grows, and two ways to begin.
 */
import { router } from 'expo-router'
import { StyleSheet, View } from 'react-native'

import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { DashedCircle } from '@/ui/faces/DashedCircle'
import { StateBlock } from '@/ui/states/StateBlock'

export function EmptyCircle() {
  const seats = (
    <View style={styles.seats}>
      <DashedCircle size={56} />
      <DashedCircle size={56} />
      <DashedCircle size={56} />
    </View>
  )
  // `dismissTo` goes back to the feed instead of stacking a second one on top, while the
  // invitation is pushed, so going back from it returns here.
  return (
    <StateBlock
      art={seats}
      title="Круг соберётся из встреч"
      body="Люди, с которыми вы были за одним столом, появятся здесь."
    >
      <PrimaryAction label="Найти встречу рядом" onPress={() => router.dismissTo('/feed')} />
      <SecondaryAction label="Позвать своих" onPress={() => router.push('/invite')} />
    </StateBlock>
  )
}

const styles = StyleSheet.create({
  seats: { flexDirection: 'row', gap: 10 },
})
