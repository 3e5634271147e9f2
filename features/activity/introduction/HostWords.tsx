/** What the host has written for those who come, besides how to find the group. */
import { View } from 'react-native'

import { nounsOf } from '@/lib/activities/rules'
import type { Activity } from '@/lib/records'
import { Section } from '@/ui/cards/Section'
import { Text } from '@/ui/Text'
import { Fonts, outlinedCard, TEXT, themedStyles, Type } from '@/ui/theme'

interface Props {
  activity: Activity
}

/** All of it, where the page is about something else. */
export const HostWords = ({ activity }: Props) => (
  <>
    <Rules activity={activity} />
    <Description activity={activity} />
  </>
)

export function Rules({ activity: { rules = [] } }: Props) {
  const styles = useStyles()
  if (rules.length === 0) return null
  return (
    <View style={styles.rules}>
      {rules.map((rule, index) => (
        // Two rules may read the same.
        <View key={index} style={styles.rule}>
          <Text style={styles.ruleText}>{rule}</Text>
        </View>
      ))}
    </View>
  )
}

export function Description({ activity: { type, purpose, description } }: Props) {
  const styles = useStyles()
  if (!description) return null
  return (
    <Section title={purpose ? 'Описание' : `О ${nounsOf(type).dative}`}>
      <Text selectable style={styles.description}>
        {description}
      </Text>
    </Section>
  )
}

const useStyles = themedStyles(theme => ({
  rules: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  rule: { ...outlinedCard(theme), maxWidth: '100%', paddingVertical: 6, paddingHorizontal: 12 },
  ruleText: TEXT.label(theme),
  description: { fontFamily: Fonts.medium, fontSize: Type.bodyStrong, lineHeight: 22, color: theme.ink },
}))
