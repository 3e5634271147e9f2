/** What helps to fill a text input, at its right end: a microphone for dictation and a cross that empties it. */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { focusFieldBeside } from '@/lib/device/window/focus'

import { Icon } from '../icons/Icon'
import { Pressable } from '../Pressable'
import { DIMMED, useTheme } from '../theme'
import { DICTATION_AVAILABLE, dictate, mergeDictated } from './dictation'

/** Of a tool beyond its edges, but into neither its neighbour nor the text: a slip would empty the field. */
const REACH = { top: 13, bottom: 13, left: 10, right: 10 }

interface FieldToolsProps {
  value: string
  onChange: (value: string) => void
  /** What the recogniser asks for; without it there is no microphone. */
  prompt?: string
  /** The most characters that dictation leaves in the input. */
  limit?: number
  clearable?: boolean
}

export function FieldTools({ value, onChange, prompt, limit, clearable = true }: FieldToolsProps) {
  const theme = useTheme()
  const [listening, setListening] = useState(false)
  const canClear = clearable && value !== ''
  const canDictate = DICTATION_AVAILABLE && !!prompt
  if (!canClear && !canDictate) return null

  const listen = (heading: string) => {
    setListening(true)
    void dictate(heading)
      .then(phrase => onChange(phrase ? mergeDictated(value, phrase, limit) : value))
      .finally(() => setListening(false))
  }

  return (
    <View style={styles.tools}>
      {canDictate && (
        <Pressable
          label={`Надиктовать: ${prompt}`}
          hitSlop={REACH}
          onPress={() => listen(prompt)}
          style={({ pressed }) => pressed && DIMMED}
        >
          <Icon name="mic" size={18} color={listening ? theme.danger : theme.ink} />
        </Pressable>
      )}
      {canClear && (
        <Pressable
          label="Очистить поле"
          hitSlop={REACH}
          onPress={press => {
            onChange('')
            focusFieldBeside(press)
          }}
          style={({ pressed }) => pressed && DIMMED}
        >
          <Icon name="close" size={18} color={theme.ink} />
        </Pressable>
      )}
    </View>
  )
}

const styles = StyleSheet.create({ tools: { flexDirection: 'row', alignItems: 'center', gap: 24 } })
