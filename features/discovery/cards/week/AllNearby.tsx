import { SecondaryAction } from '@/ui/buttons/SecondaryAction'

interface Props {
  /** How many meetings there are in all. */
  count: number
  onPress: () => void
  label?: string
}

/** Leads from the week plan to the full list. */
export const AllNearby = ({ count, onPress, label = `Все встречи рядом · ${count} ›` }: Props) => (
  <SecondaryAction testID="feed-all-nearby" label={label} onPress={onPress} />
)
