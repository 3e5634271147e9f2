/*
 * Shows the notes page of the debrief as a controlled form: the text comes in as `value` and edits
 * leave through `onChange`, so this component holds no copy of it and the notes outlast the step
 * in whatever state the caller keeps.
 */
import { View } from 'react-native'

import { TextArea } from '@/ui/fields/TextArea'
import { Icon } from '@/ui/icons/Icon'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles, useTheme } from '@/ui/theme'

import { StepTitle } from '../controls/StepTitle'

/**
 * Heading, accessibility label and dictation prompt share this string, so rewording it changes all
 * three.
 */
const TITLE = 'Что вы вынесли?'
const LIMIT = 4000

/** Private notes. The field grows with them, and the form scrolls. */
export function InsightsStep({ value, onChange }: { value: string; onChange: (value: string) => void }) {
  const styles = useStyles()
  const { muted } = useTheme()
  return (
    <>
      <StepTitle title={TITLE} />
      <View style={styles.privacy}>
        <Icon name="lock" size={16} color={muted} />
        <Text style={styles.note}>Видите только вы</Text>
      </View>
      <TextArea
        accessibilityLabel={TITLE}
        placeholder="Мысль, договорённость, вывод — что угодно, что не хочется забыть"
        value={value}
        onChange={onChange}
        limit={LIMIT}
        minHeight={92}
        dictatePrompt={TITLE}
      />
    </>
  )
}

const useStyles = themedStyles(theme => ({
  privacy: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  note: TEXT.detail(theme),
}))
