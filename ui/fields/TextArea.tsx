import { Text as PlatformText, type TextInputProps, View } from 'react-native'

import { TEXT, themedStyles } from '../theme'
import { FieldTools } from './FieldTools'
import { fieldBox, FramedInput, InputFrame } from './InputFrame'

interface Props extends Pick<TextInputProps, 'placeholder' | 'accessibilityLabel'> {
  label?: string
  value: string
  onChange: (value: string) => void
  /** The most characters; what goes beyond is cut off. */
  limit: number
  /** Shows how much of the limit is used. */
  counted?: boolean
  /** Of the text's own room, above the tools. */
  minHeight?: number
  dictatePrompt: string
}

/** A longer text. The box grows with it, and the form scrolls. */
export function TextArea({ label, value, onChange, limit, counted, minHeight = 68, dictatePrompt, ...input }: Props) {
  const styles = useStyles()
  return (
    <View style={styles.column}>
      {!!label && <PlatformText style={styles.label}>{label}</PlatformText>}
      <InputFrame style={styles.box}>
        <FramedInput
          multiline
          scrollEnabled={false}
          accessibilityLabel={label}
          {...input}
          maxLength={limit}
          value={value}
          onChangeText={text => onChange(text.slice(0, limit))}
          style={[styles.input, { minHeight }]}
        />
        <View style={styles.foot}>
          <FieldTools value={value} onChange={onChange} prompt={dictatePrompt} limit={limit} />
          {counted && <PlatformText style={styles.count}>{`${value.length}/${limit}`}</PlatformText>}
        </View>
      </InputFrame>
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  column: { gap: 8 },
  label: TEXT.strong(theme),
  box: { ...fieldBox(theme), flexDirection: 'column', alignItems: 'stretch', height: 'auto', paddingVertical: 12 },
  input: { flex: -1, textAlignVertical: 'top' },
  // Keeps its line while it is empty: the box must not jump at the first letter.
  foot: { minHeight: 18, flexDirection: 'row', alignItems: 'center' },
  count: { ...TEXT.caption(theme), marginLeft: 'auto' },
}))
