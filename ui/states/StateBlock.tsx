/*
 * Centres an optional picture, a heading, an optional body and the caller's buttons in the free
 * height. The buttons get a box of their own only when there are children, so its margin and gap
 * don't appear without them.
 */
import type { ReactNode } from 'react'
import { type StyleProp, View, type ViewStyle } from 'react-native'

import { Text } from '../Text'
import { TEXT, themedStyles } from '../theme'

interface Props {
  /** The picture above the title, as a rule a `DashedCircle`. */
  art?: ReactNode
  title: string
  body?: string
  /** The action buttons. */
  children?: ReactNode
  /**
   * Applied after the block's own style, so it can override the centring or the gap.
   */
  actionsStyle?: StyleProp<ViewStyle>
}

/** Fills a screen that has nothing else to show. */
export function StateBlock({ art, title, body, children, actionsStyle }: Props) {
  const styles = useStyles()
  return (
    <View style={styles.block}>
      {art}
      <Text role="heading" style={styles.title}>
        {title}
      </Text>
      {!!body && (
        <Text balanced style={styles.body}>
          {body}
        </Text>
      )}
      {!!children && <View style={[styles.actions, actionsStyle]}>{children}</View>}
    </View>
  )
}

/**
 * The margin of 8 adds to the gap of 10, so 18 lies between body and buttons.
 */
const useStyles = themedStyles(theme => ({
  block: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 10,
    paddingHorizontal: 32,
    paddingBottom: 60,
  },
  title: { ...TEXT.headline(theme), marginTop: 8, textAlign: 'center', lineHeight: 32 },
  body: { ...TEXT.lead(theme), textAlign: 'center', lineHeight: 22 },
  actions: { marginTop: 8, alignItems: 'center', gap: 10 },
}))
