import type { ReactNode } from 'react'
import { View } from 'react-native'

import { SHAPE, themedStyles } from '@/ui/theme'

/** Holds a composer's bars and its row under one rule. */
export const ComposerFoot = ({ children }: { children: ReactNode }) => <View style={useStyles().foot}>{children}</View>

const useStyles = themedStyles(theme => ({
  foot: {
    gap: 10,
    paddingTop: 10,
    // What it holds is made for chats, whose sides are narrower than those of a page.
    paddingHorizontal: 4,
    borderTopWidth: SHAPE.borderWidth,
    borderTopColor: theme.line,
  },
}))
