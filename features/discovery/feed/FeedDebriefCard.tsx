import { useRouter } from 'expo-router'
import { StyleSheet, View } from 'react-native'

import { quoted } from '@/lib/text/quotes'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { ForwardIcon } from '@/ui/icons/ForwardIcon'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { Fonts, hardShadow, PRESSED, SHAPE, TEXT, themedStyles, Type, useTheme } from '@/ui/theme'

import type { DebriefGate } from './useDebriefGate'

/** Invites the user to look back on a past meeting, if one waits for it. */
export function FeedDebriefCard({ past, joinBlocked, skip }: DebriefGate) {
  const styles = useStyles()
  const { ink } = useTheme()
  const router = useRouter()
  if (!past) return null
  const { id, title } = past
  return (
    <View>
      {/* Lies under the whole card, so that the small button stays one of its own. */}
      <Pressable
        label={`Разобрать встречу ${title}`}
        onPress={() => router.push({ pathname: '/debrief/[id]', params: { id } })}
        style={({ pressed }) => [StyleSheet.absoluteFill, styles.ground, pressed && PRESSED]}
      />
      <View style={styles.content}>
        <View style={styles.words}>
          <View style={styles.texts}>
            <Text numberOfLines={3} style={styles.title}>
              Разберите {quoted(title)}
            </Text>
            <Text numberOfLines={2} style={styles.hint}>
              {joinBlocked ? 'Пара минут — и снова можно записываться' : 'Пара минут — пока помнится'}
            </Text>
          </View>
          {!joinBlocked && (
            <SecondaryAction
              size="sm"
              label="Пропустить"
              accessibilityLabel={`Пропустить разбор встречи ${title}`}
              onPress={() => skip(past)}
              style={styles.skip}
            />
          )}
        </View>
        <View style={styles.forward}>
          <ForwardIcon size={20} color={ink} />
        </View>
      </View>
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  ground: {
    borderRadius: SHAPE.radiusSheet,
    borderWidth: SHAPE.borderWidth,
    borderColor: theme.line,
    backgroundColor: theme.panel,
    ...hardShadow(theme),
  },
  content: { flexDirection: 'row', alignItems: 'center', gap: 12, padding: 18, pointerEvents: 'box-none' },
  words: { flex: 1, gap: 4, pointerEvents: 'box-none' },
  texts: { gap: 4, pointerEvents: 'none' },
  title: { fontFamily: Fonts.bold, fontSize: Type.screen, lineHeight: 22, color: theme.ink },
  hint: { ...TEXT.note(theme), lineHeight: 19 },
  skip: { alignSelf: 'flex-start', marginTop: 8 },
  forward: { pointerEvents: 'none' },
}))
