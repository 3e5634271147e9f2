/*
 * Draws the report reasons as a group of radio cards. The component holds no choice of its own:
 * the chosen reason comes in as a prop and a press only passes the id to onChoose, so the cards
 * change when the parent hands the new value back.
 */
import { View } from 'react-native'

import { REPORT_REASONS, type ReportReason } from '@/lib/records'
import { Icon } from '@/ui/icons/Icon'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { DIMMED, outlinedCard, TEXT, themedStyles, useTheme } from '@/ui/theme'

/**
 * Keyed by the whole ReportReason type, so a reason added there doesn't compile until it has words
 * here. Label and hint are also joined into the card's spoken label, as in «Другое. Опишите своими
 * словами».
 */
const WORDS: Record<ReportReason, { label: string; hint: string }> = {
  harassment: { label: 'Оскорбления и угрозы', hint: 'Грубость, травля, угрозы' },
  safety: { label: 'Небезопасное поведение', hint: 'На встрече было небезопасно' },
  inappropriate: { label: 'Неприемлемое содержание', hint: 'Фото или текст не для этого сервиса' },
  scam: { label: 'Обман или мошенничество', hint: 'Выманивали деньги или данные' },
  fake_profile: { label: 'Поддельный профиль', hint: 'Чужие фото, вымышленный человек' },
  spam: { label: 'Спам и реклама', hint: 'Рассылка, реклама, накрутка' },
  other: { label: 'Другое', hint: 'Опишите своими словами' },
}

export function Reasons({ chosen, onChoose }: { chosen?: ReportReason; onChoose: (reason: ReportReason) => void }) {
  const styles = useStyles()
  const { bg } = useTheme()
  return (
    <View role="radiogroup" aria-label="Что случилось?" style={styles.reasons}>
      {REPORT_REASONS.map(id => {
        const { label, hint } = WORDS[id]
        // With nothing chosen yet `chosen` is undefined, which equals no id, so no card is marked.
        // The chosen card is filled with ink, and its texts and check mark switch to the
        // background colour to stay readable on it.
        const isChosen = id === chosen
        return (
          <Pressable
            key={id}
            role="radio"
            label={`${label}. ${hint}`}
            aria-checked={isChosen}
            onPress={() => onChoose(id)}
            style={({ pressed }) => [styles.card, isChosen && styles.chosen, pressed && DIMMED]}
          >
            <View style={styles.words}>
              <Text style={[styles.label, isChosen && styles.onFill]}>{label}</Text>
              <Text style={[styles.hint, isChosen && styles.onFill]}>{hint}</Text>
            </View>
            {isChosen && <Icon name="check" size={18} strokeWidth={3} color={bg} />}
          </Pressable>
        )
      })}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  reasons: { gap: 8 },
  card: {
    ...outlinedCard(theme),
    flexDirection: 'row',
    alignItems: 'center',
    paddingVertical: 9,
    paddingHorizontal: 16,
  },
  chosen: { backgroundColor: theme.ink },
  words: { flex: 1 },
  label: TEXT.strong(theme),
  hint: TEXT.hint(theme),
  onFill: { color: theme.bg },
}))
