import { ScrollView, View } from 'react-native'

import { focusPlace } from '@/lib/device/window/focus'
import { dotted } from '@/lib/text/dotted'

import { Icon, type IconName } from '../icons/Icon'
import { Pressable } from '../Pressable'
import { Text } from '../Text'
import { Fonts, hardShadow, SHAPE, TEXT, themedStyles, useTheme } from '../theme'
import { SheetLayer } from './SheetLayer'
import { SheetPanel } from './SheetPanel'

/** Gives the sheet time to go before the option opens something of its own. */
export const OPTION_DELAY_MS = 120

export interface ActionSheetOption {
  label: string
  onPress: () => void
  /** Shown unless there is a `hint`. */
  icon?: IconName
  /** The one that holds now, among options that exclude each other. */
  chosen?: boolean
  /** Destructive: in the danger colour, on the second card. */
  danger?: boolean
  /** On the second card, in the usual colour. */
  separate?: boolean
  /** Explains the option under its label. */
  hint?: string
}

interface Props {
  visible: boolean
  onClose: () => void
  title?: string
  subtitle?: string
  subtitleLines?: number
  options: readonly ActionSheetOption[]
}

/** By the next frame the modal has noted what it gives the focus back to. */
const beginHere = (control: unknown): void => void requestAnimationFrame(() => focusPlace(control))

/** The menu of what can be done with one thing. */
export function ActionSheet({ visible, onClose, title, subtitle, subtitleLines = 2, options }: Props) {
  const styles = useStyles()

  const main = options.filter(option => !option.danger && !option.separate)
  const apart = options.filter(option => option.danger || option.separate)

  // The timer outlives the sheet and the screen behind it: a chosen option always runs.
  const choose = (option: ActionSheetOption) => {
    onClose()
    setTimeout(option.onPress, OPTION_DELAY_MS)
  }

  return (
    <SheetLayer visible={visible} label={dotted(title ?? 'Действия', subtitle)} onClose={onClose}>
      <SheetPanel bottomSpace={inset => Math.max(inset, 16)} style={styles.panel}>
        {(!!title || main.length > 0) && (
          <View style={[styles.card, styles.shrinking]}>
            {!!title && (
              <View style={[styles.head, main.length > 0 && styles.divided]}>
                <Text role="heading" numberOfLines={2} style={styles.title}>
                  {title}
                </Text>
                {!!subtitle && (
                  <Text numberOfLines={subtitleLines} style={styles.subtitle}>
                    {subtitle}
                  </Text>
                )}
              </View>
            )}
            <OptionRows options={main} onChoose={choose} />
          </View>
        )}
        {apart.length > 0 && (
          <View style={[styles.card, styles.shrinking]}>
            <OptionRows options={apart} onChoose={choose} />
          </View>
        )}
        <View style={styles.card}>
          {/* A browser would begin with the first option. A lone one answers a question, and Enter must not. */}
          <Pressable
            ref={options.length === 1 ? beginHere : undefined}
            label="Отмена"
            onPress={onClose}
            style={styles.cancel}
          >
            <Text style={styles.cancelText}>Отмена</Text>
          </Pressable>
        </View>
      </SheetPanel>
    </SheetLayer>
  )
}

interface OptionRowsProps {
  options: readonly ActionSheetOption[]
  onChoose: (option: ActionSheetOption) => void
}

function OptionRows({ options, onChoose }: OptionRowsProps) {
  const styles = useStyles()
  const theme = useTheme()
  return (
    <ScrollView style={styles.rows} alwaysBounceVertical={false}>
      {options.map((option, index) => {
        const color = option.danger ? theme.danger : theme.ink
        const icon = option.chosen ? 'check' : option.icon
        return (
          <Pressable
            key={`${index} ${option.label}`}
            label={option.hint ? null : option.label}
            aria-selected={option.chosen}
            onPress={() => onChoose(option)}
            style={[styles.row, index < options.length - 1 && styles.divided]}
          >
            {option.hint ? (
              <View style={styles.explained}>
                <Text style={[styles.strongLabel, { color }]}>{option.label}</Text>
                <Text style={styles.hint}>{option.hint}</Text>
              </View>
            ) : (
              <>
                <View style={styles.icon}>
                  {icon && <Icon name={icon} size={20} strokeWidth={2.2} color={color} />}
                </View>
                <Text style={[styles.label, option.danger && styles.dangerLabel]}>{option.label}</Text>
              </>
            )}
          </Pressable>
        )
      })}
    </ScrollView>
  )
}

const useStyles = themedStyles(theme => ({
  // A tap between the cards goes to the backdrop.
  panel: { gap: 10, paddingTop: 12, pointerEvents: 'box-none' },
  card: {
    overflow: 'hidden',
    borderRadius: 20,
    borderWidth: SHAPE.borderWidth,
    borderColor: theme.line,
    backgroundColor: theme.surface,
    ...hardShadow(theme, SHAPE.shadow.sheet),
  },
  // On a low screen the options scroll inside their cards.
  shrinking: { flexShrink: 1 },
  rows: { flexGrow: 0 },
  divided: { borderBottomWidth: SHAPE.borderWidth, borderColor: theme.line },
  head: { gap: 3, paddingTop: 16, paddingHorizontal: 18, paddingBottom: 14 },
  title: { ...TEXT.title(theme), letterSpacing: -0.17 },
  subtitle: TEXT.meta(theme),
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingVertical: 16,
    paddingHorizontal: 18,
    outlineOffset: -6,
  },
  icon: { width: 20, flexShrink: 0, alignItems: 'center' },
  label: { flexShrink: 1, fontFamily: Fonts.semiBold, fontSize: 16, color: theme.ink },
  dangerLabel: { fontFamily: Fonts.bold, color: theme.danger },
  explained: { flex: 1, gap: 3 },
  strongLabel: { fontFamily: Fonts.black, fontSize: 16 },
  hint: { ...TEXT.meta(theme), lineHeight: 18 },
  cancel: { alignItems: 'center', paddingVertical: 16, outlineOffset: -6 },
  cancelText: { fontFamily: Fonts.bold, fontSize: 16, color: theme.ink },
}))
