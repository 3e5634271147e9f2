/** The round of introductions: a minute for each, and the host says who is next. */
import { useState } from 'react'
import { View } from 'react-native'

import { useCountdown } from '@/lib/async/useCountdown'
import { MINUTE_MS } from '@/lib/durations'
import type { PersonBasics } from '@/lib/records'
import { firstNameOf, minutesAndSeconds } from '@/lib/text/format'
import { Button } from '@/ui/buttons/Button'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

export function IntroRound({ people }: { people: PersonBasics[] }) {
  const styles = useStyles()
  // The speaker and those after them, as they stood at the start: check-ins that come in later must not reorder a round.
  const [turns, setTurns] = useState<PersonBasics[]>([])
  const countdown = useCountdown()
  const [speaker, next] = turns

  const goOn = () => {
    setTurns(speaker ? turns.slice(1) : people)
    countdown.start(MINUTE_MS)
  }

  return (
    <>
      <View style={styles.turn}>
        <Text aria-live="polite" numberOfLines={speaker && 1} style={speaker ? styles.name : styles.hint}>
          {speaker
            ? firstNameOf(speaker.name)
            : 'Имя, чем занимаешься и зачем ты здесь. Таймер скажет, когда минута кончилась.'}
        </Text>
        {speaker && <Clock secondsLeft={countdown.secondsLeft} />}
      </View>
      <Button
        // The second half of a double tap must neither skip a speaker nor begin the next round.
        key={turns.length}
        label={!speaker ? 'Начать круг' : next ? 'Дальше' : 'Закончить круг'}
        onPress={goOn}
      />
    </>
  )
}

function Clock({ secondsLeft }: { secondsLeft: number }) {
  const styles = useStyles()
  return secondsLeft > 0 ? (
    <Text role="timer" style={styles.clock}>
      {minutesAndSeconds(secondsLeft)}
    </Text>
  ) : (
    <Text role="alert" style={[styles.clock, styles.over]}>
      Время!
    </Text>
  )
}

const useStyles = themedStyles(theme => ({
  hint: { ...TEXT.note(theme), flex: 1 },
  turn: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  name: { ...TEXT.hero(theme), flex: 1 },
  clock: { ...TEXT.hero(theme), fontVariant: ['tabular-nums'] },
  over: { color: theme.danger },
}))
