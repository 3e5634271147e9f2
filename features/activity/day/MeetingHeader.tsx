/*
 * Shows the top of a meeting's page, shared by the eve and the running meeting: a pill from the
 * parent, the title and a link to the place. It also sets the page's title.
 */
import { useRouter } from 'expo-router'
import type { ReactNode } from 'react'
import { View } from 'react-native'

import { openActivityChat } from '@/lib/activities/openActivity'
import { usePageTitle } from '@/lib/device/window/pageTitle'
import type { Activity } from '@/lib/records'
import { poiHref } from '@/lib/text/links'
import { TextLink } from '@/ui/buttons/TextLink'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

interface Props {
  activity: Activity
  pill: ReactNode
  /** Where it is; leads to the place's page, or to the chat while people have yet to agree on one. */
  sub: string
}

export function MeetingHeader({ activity, pill, sub }: Props) {
  const styles = useStyles()
  const router = useRouter()
  usePageTitle(activity.title)
  // Decided at the press from the current activity. An empty `sub` draws no link, so then neither
  // way is offered.
  const onPlace = () => (activity.placeTbd ? openActivityChat(activity) : router.navigate(poiHref(activity)))
  return (
    <View style={styles.header}>
      {pill}
      <Text role="heading" style={styles.title}>
        {activity.title}
      </Text>
      {!!sub && <TextLink role="link" label={sub} underlined onPress={onPlace} textStyle={styles.sub} />}
    </View>
  )
}

/**
 * The pill and the link keep their own width at the left; the title alone stretches, so that a
 * long one can use the whole line.
 */
const useStyles = themedStyles(theme => ({
  header: { alignItems: 'flex-start', gap: 10 },
  title: { ...TEXT.headline(theme), alignSelf: 'stretch', lineHeight: 33 },
  sub: TEXT.lead(theme),
}))
