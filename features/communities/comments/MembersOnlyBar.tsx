/*
 * Tells the reader that members do the commenting and offers a button to the community's page.
 */
import { router } from 'expo-router'

import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { BottomBar } from '@/ui/screen/BottomBar'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles, WORDS_AND_BUTTON } from '@/ui/theme'

/** Stands in the composer's place for those who may not comment. */
export function MembersOnlyBar({ communityId }: { communityId: string }) {
  const styles = useStyles()
  return (
    <BottomBar style={styles.bar}>
      <Text style={styles.note}>Комментируют участники сообщества.</Text>
      <SecondaryAction
        size="sm"
        label="К сообществу ›"
        onPress={() => router.navigate({ pathname: '/community/[id]', params: { id: communityId } })}
      />
    </BottomBar>
  )
}

/**
 * The note fills what the button leaves but asks for at least 100, so that it isn't squeezed into
 * a sliver.
 */
const useStyles = themedStyles(theme => ({
  bar: WORDS_AND_BUTTON,
  note: { ...TEXT.hint(theme), flex: 1, minWidth: 100 },
}))
