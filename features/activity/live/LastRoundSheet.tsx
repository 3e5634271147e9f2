/*
 * Prompts the table for a closing word and offers two ways on, to the promises page or to a shared
 * photo. Both first close the sheet through the same helper.
 */
import { useRouter } from 'expo-router'
import { View } from 'react-native'

import { Button } from '@/ui/buttons/Button'
import { Icon } from '@/ui/icons/Icon'
import { OPTION_DELAY_MS } from '@/ui/sheets/ActionSheet'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles, useTheme } from '@/ui/theme'

interface Props {
  onAddPhoto: () => void
  onClose: () => void
}

/** What to do while everybody is still at the table. */
export function LastRoundSheet({ onAddPhoto, onClose }: Props) {
  const styles = useStyles()
  const { ink } = useTheme()
  const router = useRouter()
  // Returns a handler instead of acting, so calling it during render closes nothing.
  const closeAnd = (next: () => void) => () => {
    onClose()
    // The next step waits until the sheet has had time to go. Clearing this timer on unmount would
    // lose the step if closing unmounts the sheet.
    setTimeout(next, OPTION_DELAY_MS)
  }
  return (
    <>
      <View style={styles.prompt}>
        <Text style={styles.question}>Что каждый забирает с собой?</Text>
        <Text style={styles.note}>По одной фразе от каждого — и запишите обещания, пока все за столом.</Text>
      </View>
      <Button label="Записать обещания" onPress={closeAnd(() => router.push('/promises'))} />
      <Button
        variant="secondary"
        label="Общее фото"
        left={<Icon name="camera" size={20} color={ink} />}
        onPress={closeAnd(onAddPhoto)}
      />
    </>
  )
}

const useStyles = themedStyles(theme => ({
  prompt: { gap: 6 },
  question: TEXT.cardTitle(theme),
  note: TEXT.lead(theme),
}))
