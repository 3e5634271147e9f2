import type { ReactNode } from 'react'
import type { TextInputProps } from 'react-native'

import { themedStyles } from '../theme'
import { fieldBox, FramedInput, InputFrame } from './InputFrame'

interface Props extends TextInputProps {
  accessibilityLabel: string
  left?: ReactNode
  /** A button or a spinner at the end. */
  right?: ReactNode
}

/** A line of text with something of its own in place of the usual tools. */
export function ActionField({ left, right, ...input }: Props) {
  const styles = useStyles()
  return (
    <InputFrame style={styles.box}>
      {left}
      <FramedInput {...input} />
      {right}
    </InputFrame>
  )
}

const useStyles = themedStyles(theme => ({ box: fieldBox(theme) }))
