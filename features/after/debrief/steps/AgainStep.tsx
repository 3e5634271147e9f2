/*
 * Asks how the meeting went: whether the user would go again, a phrase to remember, stars and, if
 * askMustHave is set, one question about the app itself. Nothing is kept here: each control reads
 * its value from flow.answers and writes one field back through flow.answer. The hasMarks flag
 * switches the wording between host and guest, and the link to the further steps is shown only
 * until hasMore is true.
 */
import { View } from 'react-native'

import type { MustHaveAnswer } from '@/lib/records'
import { firstNameOf } from '@/lib/text/format'
import { TextLink } from '@/ui/buttons/TextLink'
import { TextField } from '@/ui/fields/TextField'
import { FactPill } from '@/ui/pills/FactPill'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { wouldGoAgain } from '../answers'
import { CheckRow } from '../controls/CheckRow'
import { ChoicePill } from '../controls/ChoicePill'
import { Question } from '../controls/Question'
import { StarRow } from '../controls/Stars'
import { StepTitle } from '../controls/StepTitle'
import { SEGMENTS } from '../stepRules'
import type { DebriefFlow } from '../useDebriefFlow'

/**
 * Used as the question's heading and as the field's accessibility label, because the placeholder
 * is only an example.
 */
const PHRASE = 'Одной фразой — что запомнилось'
/**
 * Handed to onFieldFocus as fieldY when the phrase field gains focus. It is a fixed number, not a
 * measurement, so it doesn't follow changes to what stands above the field.
 */
const PHRASE_Y = 260

/**
 * The two scores lie on either side of the threshold of 4 in wouldGoAgain: 5 counts as yes, 2 as
 * no. A new choice would need a verdict of its own, since the pills are lit by verdict.
 */
const REPEAT_CHOICES = [
  { label: 'Да', score: 5 },
  { label: 'Не сейчас', score: 2 },
] as const

/**
 * The value is what goes into the answers; the label is only shown and spoken.
 */
const MUST_HAVE_CHOICES: { label: string; value: MustHaveAnswer }[] = [
  { label: 'Очень расстроюсь', value: 'very' },
  { label: 'Немного расстроюсь', value: 'somewhat' },
  { label: 'Не расстроюсь', value: 'not' },
]

interface Props {
  flow: DebriefFlow
  hostName?: string
  askMustHave: boolean
  onFieldFocus: (fieldY: number) => void
}

/** How it went. Whoever marks people is spoken to as a host, everybody else as a guest. */
export function AgainStep({ flow, hostName, askMustHave, onFieldFocus }: Props) {
  const styles = useStyles()
  const { answers, answer, hasMarks, hasMore, openMore } = flow
  // An empty name falls back to the general word, so the pill about who sees the rating still
  // reads as a full sentence.
  const host = firstNameOf(hostName) || 'организатор'
  return (
    <>
      {hasMarks ? (
        <StepTitle label={`Шаг 2 из ${SEGMENTS}`} title="Как прошло?" />
      ) : (
        <>
          <StepTitle title="Как прошла встреча?" />
          <FactPill text={`Оценку видит только ${host}, без имени`} />
        </>
      )}

      <Question title="Пошли бы снова?">
        <View role="radiogroup" aria-label="Пошли бы снова?" style={styles.row}>
          {REPEAT_CHOICES.map(({ label, score }) => {
            // Verdicts are compared, not numbers, so a saved 4 lights «Да» just as 5 does, and a
            // saved 3 lights «Не сейчас». With no answer the verdict is null, which equals neither
            // true nor false, so both pills stay off. Pressing the lit pill sets the score back to
            // null.
            const on = wouldGoAgain(answers.repeatScore) === wouldGoAgain(score)
            return (
              <ChoicePill
                key={score}
                label={label}
                on={on}
                onPress={() => answer({ repeatScore: on ? null : score })}
              />
            )
          })}
        </View>
      </Question>

      <Question title={PHRASE}>
        <TextField
          accessibilityLabel={PHRASE}
          placeholder="Например: «сразу познакомили»"
          maxLength={140}
          returnKeyType="done"
          value={answers.highlight}
          onChangeText={highlight => answer({ highlight })}
          onFocus={() => onFieldFocus(PHRASE_Y)}
        />
        <CheckRow
          label="Показать эту фразу другим — без имени автора"
          on={answers.highlightPublic}
          onChange={highlightPublic => answer({ highlightPublic })}
        />
      </Question>

      <Question title={hasMarks ? 'Оценка встречи' : 'Звёзды'}>
        <StarRow value={answers.rating} onChange={rating => answer({ rating })} />
        {hasMarks && <Text style={styles.note}>Оценки видите только вы. Наружу не уходят.</Text>}
      </Question>

      {askMustHave && (
        <Question title="Если Velmora исчезнет, вы…">
          <Text style={styles.note}>Спрашиваем один раз — ответ помогает понять, нужны ли мы.</Text>
          <View role="radiogroup" aria-label="Если Velmora исчезнет, вы…" style={styles.column}>
            {MUST_HAVE_CHOICES.map(({ label, value }) => {
              // Each choice has a value of its own, so a direct comparison is enough, and null
              // matches none of them. Every pill is wrapped in a row because its flex: 1 would
              // otherwise act along the column's height instead of its width.
              const on = answers.mustHave === value
              return (
                <View key={value} style={styles.row}>
                  <ChoicePill label={label} on={on} onPress={() => answer({ mustHave: on ? null : value })} />
                </View>
              )
            })}
          </View>
        </Question>
      )}

      {!hasMore && (
        <TextLink label="Ещё: оценить людей, записать мысли и обещания ›" onPress={openMore} style={styles.more} />
      )}
    </>
  )
}

const useStyles = themedStyles(theme => ({
  row: { flexDirection: 'row', gap: 10 },
  column: { gap: 10 },
  note: TEXT.hint(theme),
  more: { marginTop: 8 },
}))
