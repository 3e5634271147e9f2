/*
 * Draws a heading with an optional body, then whatever the caller puts between, then up to two
 * buttons in a row and a link. Only the heading and body stand in the live region, so a change in
 * the buttons or the link isn't announced by it. The parts left out take no room.
 */
import type { ReactNode } from 'react'
import { View } from 'react-native'

import { PrimaryAction } from '../buttons/PrimaryAction'
import { SecondaryAction } from '../buttons/SecondaryAction'
import { TextLink } from '../buttons/TextLink'
import { Text } from '../Text'
import { Fonts, TEXT, themedStyles } from '../theme'
import { LiveRegion } from './LiveRegion'

/**
 * Spread whole into the button or link, so its keys have to be props those take.
 */
interface Action {
  label: string
  onPress: () => void
  testID?: string
}

interface Props {
  title: string
  body?: string
  /** Between the texts and the buttons, as a rule a `DashedCard`. */
  children?: ReactNode
  primary?: Action
  secondary?: Action
  link?: Omit<Action, 'testID'>
}

/** Fills an empty list or screen: what is missing, and what to do about it. */
export function EmptyAction({ title, body, children, primary, secondary, link }: Props) {
  const styles = useStyles()
  // The row of buttons is drawn only if there is one: an empty row would still add a gap of 16.
  return (
    <View style={styles.block}>
      <LiveRegion style={styles.head}>
        <Text role="heading" style={styles.title}>
          {title}
        </Text>
        {!!body && <Text style={styles.body}>{body}</Text>}
      </LiveRegion>
      {children}
      {(primary || secondary) && (
        <View style={styles.buttons}>
          {primary && <PrimaryAction {...primary} share />}
          {secondary && <SecondaryAction {...secondary} share />}
        </View>
      )}
      {link && <TextLink {...link} role="link" hitSlop={12} style={styles.link} textStyle={styles.linkText} />}
    </View>
  )
}

/**
 * `linkText` sets its line height after the spread, so 20 replaces the 21 of `TEXT.lead`.
 */
const useStyles = themedStyles(theme => ({
  block: { gap: 16 },
  head: { gap: 8 },
  title: TEXT.stateTitle(theme),
  body: { fontFamily: Fonts.medium, fontSize: 17, lineHeight: 24, color: theme.muted },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  link: { alignSelf: 'flex-start' },
  linkText: { ...TEXT.lead(theme), lineHeight: 20 },
}))
