import { dotted } from '@/lib/text/dotted'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'

interface Props {
  /** How many meetings there are in all, where that is known. */
  count?: number
  onPress: () => void
  label?: string
}

/** Leads from the week plan to the full list. */
export const AllNearby = ({ count, onPress, label = `${dotted('Все встречи рядом', count?.toString())} ›` }: Props) => (
  <SecondaryAction testID="feed-all-nearby" label={label} onPress={onPress} />
)
