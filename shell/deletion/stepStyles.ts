import { Fonts, themedStyles, Type } from '@/ui/theme'

export const useStepStyles = themedStyles(theme => ({
  title: { fontFamily: Fonts.black, fontSize: Type.stateTitle, lineHeight: 28, letterSpacing: -0.5, color: theme.ink },
  note: { fontFamily: Fonts.medium, fontSize: Type.body, lineHeight: 20, color: theme.muted },
}))
