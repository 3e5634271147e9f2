import { View } from 'react-native'

import { Text } from '../Text'
import { TEXT, themedStyles } from '../theme'
import { TextField, type TextFieldProps } from './TextField'

interface Props extends Pick<
  TextFieldProps,
  'label' | 'hint' | 'placeholder' | 'accessibilityLabel' | 'dictatePrompt'
> {
  value: string
  onChange: (value: string) => void
  /** The most characters; what goes beyond is cut off. */
  limit: number
  /** Shows how much of the limit is used. */
  counted?: boolean
  /** Of the text's own room. */
  minHeight?: number
}

/** A longer text. The box grows with it, and the form scrolls. */
export function TextArea({ value, onChange, limit, counted, minHeight = 68, ...field }: Props) {
  const styles = useStyles()
  return (
    <View>
      <TextField
        {...field}
        multiline
        scrollEnabled={false}
        maxLength={limit}
        dictateLimit={limit}
        value={value}
        onChangeText={text => onChange(text.slice(0, limit))}
        style={[{ minHeight }, counted && styles.aboveCount]}
      />
      {counted && <Text style={styles.count}>{`${value.length}/${limit}`}</Text>}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  aboveCount: { marginBottom: 16 },
  count: { ...TEXT.caption(theme), position: 'absolute', right: 16, bottom: 10 },
}))
