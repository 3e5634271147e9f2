/*
 * Heads a step with its title and optional lines above and below it, and hands the same title to
 * usePageTitle.
 */
import { View } from 'react-native'

import { usePageTitle } from '@/lib/device/window/pageTitle'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

interface Props {
  /** Stands above the title. */
  label?: string
  title: string
  note?: string
}

/**
 * Both optional lines are tested with !!, since an empty string would otherwise be rendered as
 * bare text inside a View, which React Native doesn't allow.
 */
export function StepTitle({ label, title, note }: Props) {
  const styles = useStyles()
  usePageTitle(title)
  return (
    <View style={styles.head}>
      {!!label && <Text style={styles.label}>{label}</Text>}
      <Text role="heading" style={styles.title}>
        {title}
      </Text>
      {!!note && <Text style={styles.note}>{note}</Text>}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  head: { gap: 4 },
  label: TEXT.hint(theme),
  title: TEXT.headline(theme),
  note: TEXT.note(theme),
}))
