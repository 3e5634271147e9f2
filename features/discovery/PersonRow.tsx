import { useRouter } from 'expo-router'
import { memo, type ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { circleLabel } from '@/lib/social/circle'
import { READY } from '@/lib/ready'
import type { CircleState, Person } from '@/lib/records'
import { Avatar } from '@/ui/faces/Avatar'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { Fonts, SHAPE, themedStyles, Type } from '@/ui/theme'

import { AddToCircle } from './cards/AddToCircle'

interface Props {
  person: Person
  /** The viewer's relation to the person. Without it the row only leads to the profile. */
  state?: CircleState
  onStateChange?: (personId: string, state: CircleState) => void
  /** Stands in the place of the row's own button. */
  right?: ReactNode
}

/** Somebody who was found: leads to their profile, and asks them into the circle. */
export const PersonRow = memo(function PersonRow({ person, state, onStateChange, right }: Props) {
  const styles = useStyles()
  const router = useRouter()
  const { id, name, nickname } = person
  const handle = nickname ? `@${nickname}` : ''
  return (
    <View style={styles.row}>
      {READY.profiles && (
        // Lies under the whole row, so that the button beside the name stays one of its own.
        <Pressable
          label={handle ? `${name}, ${handle}` : name}
          onPress={() => router.push({ pathname: '/user/[id]', params: { id } })}
          style={({ pressed }) => [StyleSheet.absoluteFill, pressed && styles.pressed]}
        />
      )}
      <View aria-hidden={READY.profiles} style={styles.words}>
        <Avatar {...person} size={46} />
        <View style={styles.names}>
          <Text numberOfLines={1} style={styles.name}>
            {name}
          </Text>
          {!!handle && (
            <Text numberOfLines={1} style={styles.handle}>
              {handle}
            </Text>
          )}
        </View>
      </View>
      {right ?? (state && <CircleControl person={person} state={state} onStateChange={onStateChange} />)}
    </View>
  )
})

function CircleControl({
  person,
  state,
  onStateChange,
}: Pick<Props, 'person' | 'onStateChange'> & { state: CircleState }) {
  const styles = useStyles()
  // Lists reuse their rows: a request under way belongs to its person alone.
  if (state === 'none') return <AddToCircle key={person.id} personId={person.id} onStateChange={onStateChange} />
  return (
    <View style={styles.state}>
      <Text style={styles.stateText}>{circleLabel(state)}</Text>
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingVertical: 8 },
  pressed: { borderRadius: SHAPE.radiusCard, backgroundColor: theme.panel },
  words: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 12, pointerEvents: 'none' },
  names: { flex: 1 },
  name: { fontFamily: Fonts.bold, fontSize: Type.bodyStrong, lineHeight: 20, color: theme.ink },
  handle: { fontFamily: Fonts.medium, fontSize: Type.caption, lineHeight: 16, color: theme.muted },
  state: {
    minHeight: 40,
    justifyContent: 'center',
    paddingHorizontal: 14,
    borderRadius: SHAPE.radiusPill,
    borderWidth: SHAPE.borderWidth,
    borderColor: theme.line,
    backgroundColor: theme.surface,
  },
  stateText: { fontFamily: Fonts.bold, fontSize: Type.body, color: theme.muted },
}))
