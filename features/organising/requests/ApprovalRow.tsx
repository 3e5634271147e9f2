import { ToggleRow, type ToggleRowProps } from '@/ui/choices/ToggleRow'
import { themedStyles } from '@/ui/theme'

/** The switch that decides whether people have to ask, between two rules. */
export function ApprovalRow(props: Omit<ToggleRowProps, 'style'>) {
  return <ToggleRow {...props} style={useStyles().row} />
}

const useStyles = themedStyles(theme => ({
  row: { paddingVertical: 12, borderTopWidth: 1, borderBottomWidth: 1, borderColor: theme.line },
}))
