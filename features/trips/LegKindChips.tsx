/*
 * Draws a row of chips for picking one way to travel. It holds no state: a press hands the kind to
 * `onChange`, and the highlight moves only when the parent passes that kind back as `value`.
 */
import { LEG_KINDS, type LegKind } from '@/lib/records'
import { LEG_EMOJI, LEG_LABEL } from '@/lib/trips/plan'
import { PillRow } from '@/ui/pills/PillRow'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { DIMMED, outlinedPill, TEXT, themedStyles } from '@/ui/theme'

interface Props {
  /**
   * When left out, all of `LEG_KINDS` are offered, in their own order.
   */
  kinds?: readonly LegKind[]
  value: LegKind
  /**
   * Called for the chosen chip too, so a press that changes nothing still counts as an edit in the
   * leg form.
   */
  onChange: (kind: LegKind) => void
}

/** The ways to travel as their emoji; only the chosen one says its name. */
export function LegKindChips({ kinds = LEG_KINDS, value, onChange }: Props) {
  const styles = useStyles()
  return (
    <PillRow>
      {kinds.map(kind => {
        const isChosen = kind === value
        return (
          <Pressable
            key={kind}
            label={LEG_LABEL[kind]}
            aria-selected={isChosen}
            onPress={() => onChange(kind)}
            style={({ pressed }) => [styles.chip, isChosen && styles.chosen, pressed && DIMMED]}
          >
            <Text style={[styles.label, isChosen && styles.chosenLabel]}>
              {isChosen ? `${LEG_LABEL[kind]} ${LEG_EMOJI[kind]}` : LEG_EMOJI[kind]}
            </Text>
          </Pressable>
        )
      })}
    </PillRow>
  )
}

const useStyles = themedStyles(theme => ({
  chip: { ...outlinedPill(theme), minHeight: 42, justifyContent: 'center', paddingHorizontal: 14 },
  chosen: { backgroundColor: theme.ink },
  label: TEXT.strong(theme),
  chosenLabel: { color: theme.bg },
}))
