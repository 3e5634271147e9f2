/*
 * Draws the step that comes before the code: what deletion will do, a hint about blocking a person
 * instead, and the choice between getting a code and keeping the account. The lines come from
 * deletionConsequences, which accepts a summary that is still undefined, so the card has text from
 * the start and may gain lines once the numbers arrive. Nothing is deleted here.
 */
import { View } from 'react-native'

import type { DeletionSummary } from '@/lib/records'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { PaperCard } from '@/ui/cards/PaperCard'
import { goBack } from '@/ui/screen/goBack'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { deletionConsequences } from './consequences'
import { useStepStyles } from './stepStyles'

interface Props {
  /** Undefined until it has loaded. */
  summary?: DeletionSummary
  /**
   * Marks only the code button as loading; leaving through goBack stays possible.
   */
  busy: boolean
  onRequestCode: () => void
}

/**
 * The text of a consequence is its React key, so no two may share the same wording.
 */
export function ReviewStep({ summary, busy, onRequestCode }: Props) {
  const step = useStepStyles()
  const styles = useStyles()
  return (
    <>
      <Text role="heading" level={2} style={step.title}>
        Что произойдёт
      </Text>
      <PaperCard>
        {deletionConsequences(summary).map(({ text, danger }) => (
          <View key={text} style={styles.consequence}>
            <Text style={[styles.bullet, danger && styles.danger]}>•</Text>
            <Text style={[styles.text, danger && styles.danger]}>{text}</Text>
          </View>
        ))}
      </PaperCard>
      <Text style={step.note}>
        Если вам мешает конкретный человек, аккаунт удалять не нужно — его можно заблокировать в его профиле.
      </Text>
      <SecondaryAction label="Получить код на почту" onPress={onRequestCode} loading={busy} />
      <PrimaryAction label="Оставить аккаунт" onPress={goBack} />
    </>
  )
}

const useStyles = themedStyles(theme => ({
  consequence: { flexDirection: 'row', gap: 8 },
  bullet: { ...TEXT.label(theme), lineHeight: 20, color: theme.muted },
  text: { ...TEXT.note(theme), flex: 1 },
  danger: { color: theme.danger },
}))
