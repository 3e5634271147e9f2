/*
 * Stands in for a profile that failed to load, choosing between two messages by the error. When
 * the profile is gone or closed, trying again wouldn't help, so the button leads to the circle;
 * for other errors it calls onRetry.
 */
import { router } from 'expo-router'

import { isGoneOrClosed } from '@/lib/client/api'
import { CHECK_CONNECTION } from '@/lib/client/problems'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { DashedCircle } from '@/ui/faces/DashedCircle'
import { StateBlock } from '@/ui/states/StateBlock'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

/** A closed profile looks like one that never was. */
export function NoProfile({ error, onRetry }: { error: unknown; onRetry: () => void }) {
  return isGoneOrClosed(error) ? (
    <StateBlock art={<Sign>?</Sign>} title="Такого профиля нет" body="Ссылка устарела или человек закрыл профиль.">
      <SecondaryAction label="К кругу ›" onPress={() => router.push('/circle')} />
    </StateBlock>
  ) : (
    <StateBlock art={<Sign>!</Sign>} title="Профиль не открылся" body={CHECK_CONNECTION}>
      <SecondaryAction label="Повторить" onPress={onRetry} />
    </StateBlock>
  )
}

/**
 * The sign is decoration and stays hidden from screen readers, since the title next to it already
 * tells what happened.
 */
function Sign({ children }: { children: string }) {
  const styles = useStyles()
  return (
    <DashedCircle>
      <Text aria-hidden style={styles.sign}>
        {children}
      </Text>
    </DashedCircle>
  )
}

const useStyles = themedStyles(theme => ({
  sign: TEXT.hero(theme),
}))
