/** The round of introductions: a minute for each, and the host says who is next. */
import { useEffect, useState } from 'react'
import { View } from 'react-native'

import type { PersonBasics } from '@/lib/records'
import { firstNameOf, twoDigits } from '@/lib/text/format'
import { Button } from '@/ui/buttons/Button'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

const INTRO_TURN_S = 60

export function IntroRound({ people }: { people: PersonBasics[] }) {
  const styles = useStyles()
  // The speaker and those after them, as they stood at the start: check-ins that come in later must not reorder a round.
  const [turns, setTurns] = useState<PersonBasics[]>([])
  const [speaker, next] = turns
  return (
    <>
      {speaker ? (
        <Turn key={speaker.id} name={firstNameOf(speaker.name)} />
      ) : (
        <Text style={styles.hint}>Имя, чем занимаешься и зачем пришёл. Таймер скажет, когда минута кончилась.</Text>
      )}
      <Button
        label={!speaker ? 'Начать круг' : next ? 'Дальше' : 'Закончить круг'}
        onPress={() => setTurns(speaker ? turns.slice(1) : people)}
      />
    </>
  )
}

function Turn({ name }: { name: string }) {
  const styles = useStyles()
  const [secondsLeft, setSecondsLeft] = useState(INTRO_TURN_S)
  useEffect(() => {
    const timer = setInterval(() => setSecondsLeft(seconds => Math.max(0, seconds - 1)), 1000)
    return () => clearInterval(timer)
  }, [])

  return (
    <View style={styles.turn}>
      <Text numberOfLines={1} style={styles.name}>
        {name}
      </Text>
      {secondsLeft > 0 ? (
        <Text role="timer" style={styles.clock}>
          {Math.floor(secondsLeft / 60)}:{twoDigits(secondsLeft % 60)}
        </Text>
      ) : (
        <Text role="alert" style={[styles.clock, styles.over]}>
          Время!
        </Text>
      )}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  hint: TEXT.note(theme),
  turn: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  name: { ...TEXT.hero(theme), flex: 1 },
  clock: { ...TEXT.hero(theme), fontVariant: ['tabular-nums'] },
  over: { color: theme.danger },
}))
