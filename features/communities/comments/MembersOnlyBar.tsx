import { router } from 'expo-router'

import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { BottomBar } from '@/ui/screen/BottomBar'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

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

const useStyles = themedStyles(theme => ({
  bar: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'flex-end' },
  // In large type the button goes beneath: beside it the sentence would stand letter by letter.
  note: { ...TEXT.hint(theme), flex: 1, minWidth: 100 },
}))
