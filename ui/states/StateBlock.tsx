import type { ReactNode } from 'react'
import { View } from 'react-native'

import { Text } from '../Text'
import { Fonts, themedStyles, Type } from '../theme'

interface Props {
  /** The picture above the title, as a rule a `DashedCircle`. */
  art?: ReactNode
  title: string
  body?: string
  /** The action buttons. */
  children?: ReactNode
}

/** Fills a screen that has nothing else to show. */
export function StateBlock({ art, title, body, children }: Props) {
  const styles = useStyles()
  return (
    <View style={styles.block}>
      {art}
      <Text role="heading" style={styles.title}>
        {title}
      </Text>
      {!!body && <Text style={styles.body}>{body}</Text>}
      {!!children && <View style={styles.actions}>{children}</View>}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  block: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 10,
    paddingHorizontal: 32,
    paddingBottom: 60,
  },
  title: {
    marginTop: 8,
    textAlign: 'center',
    fontFamily: Fonts.black,
    fontSize: Type.headline,
    lineHeight: 32,
    letterSpacing: -0.56,
    color: theme.ink,
  },
  body: {
    textAlign: 'center',
    fontFamily: Fonts.semiBold,
    fontSize: Type.bodyStrong,
    lineHeight: 22,
    color: theme.muted,
  },
  actions: { marginTop: 8, alignItems: 'center', gap: 10 },
}))
