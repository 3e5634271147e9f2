import type { ReactNode } from 'react'
import { View } from 'react-native'

import { useContentColumn } from '@/ui/screen/layout'
import { themedStyles } from '@/ui/theme'

/** The ground of every view of the activity's page. */
export function PageFrame({ children }: { children: ReactNode }) {
  const styles = useStyles()
  return <View style={[styles.page, useContentColumn()]}>{children}</View>
}

const useStyles = themedStyles(theme => ({
  page: { flex: 1, backgroundColor: theme.bg },
}))
