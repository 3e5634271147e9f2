/*
 * Tells users that they are checked in and shows who else has come. The roster is joined with the
 * host, put in order and narrowed down to those present; the count comes from the narrowed list,
 * while the grid draws everybody and marks the present ones. The button at the bottom leads on to
 * the meeting.
 */
import { router } from 'expo-router'
import { View } from 'react-native'

import { hostFirst, withHost } from '@/lib/activities/roster'
import { useNow } from '@/lib/async/useNow'
import type { Activity, ActivityMember } from '@/lib/records'
import { firstNameOf, formatClock } from '@/lib/text/format'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { PaperCard } from '@/ui/cards/PaperCard'
import { FaceDot } from '@/ui/faces/FaceDot'
import { Icon } from '@/ui/icons/Icon'
import { BackBar } from '@/ui/screen/BackBar'
import { BottomBar } from '@/ui/screen/BottomBar'
import { Screen } from '@/ui/screen/Screen'
import { ScrollBody } from '@/ui/screen/ScrollBody'
import { LiveRegion } from '@/ui/states/LiveRegion'
import { Text } from '@/ui/Text'
import { raisedPill, TEXT, themedStyles, useTheme } from '@/ui/theme'

interface Props {
  meeting: Activity
  roster: ActivityMember[]
  /**
   * Used just to caption the user's own face «Вы».
   */
  userId: string
}

/** Takes the place of the code once it has been scanned: who else is there. */
export function ArrivedView({ meeting: { id, title, host }, roster, userId }: Props) {
  const styles = useStyles()
  const theme = useTheme()
  const now = useNow()
  // The host is joined in before the sorting, so that there is somebody to put first even when the
  // roster came without them.
  const people = hostFirst(withHost(roster, host), host.id)
  // The host counts as present without any mark: with an unmarked host, one guest checked in and
  // one not, three faces are drawn and the count is 2. The filter keeps the same objects, and
  // present.includes(person) below relies on that; copies would leave every face unmarked.
  const present = people.filter(person => person.checkedIn || person.attended || person.id === host.id)

  // With replace instead of push, going back from the meeting doesn't return to this screen. The
  // id is encoded because it becomes one segment of the path.
  const footer = (
    <BottomBar>
      <PrimaryAction
        size="lg"
        label="К встрече"
        onPress={() => router.replace(`/activity/${encodeURIComponent(id)}`)}
      />
    </BottomBar>
  )

  return (
    <Screen header={<BackBar title={title} />} footer={footer}>
      <Text style={styles.strip}>СЕЙЧАС · {formatClock(now)}</Text>
      <ScrollBody style={styles.content}>
        <LiveRegion style={styles.news}>
          <View style={styles.check}>
            <Icon name="check" size={52} color={theme.fillInk} />
          </View>
          <Text role="heading" style={styles.title}>
            Вы на месте
          </Text>
          <Text style={styles.count}>Нас уже {present.length}</Text>
        </LiveRegion>
        <View style={styles.faces}>
          {people.map(person => (
            <View key={person.id} style={styles.face}>
              <FaceDot face={person} size={36} on={present.includes(person)} />
              <Text numberOfLines={1} style={styles.caption}>
                {person.id === userId ? 'Вы' : firstNameOf(person.name)}
              </Text>
            </View>
          ))}
        </View>
        <PaperCard>
          <Text style={styles.greeter}>{firstNameOf(host.name)} вас встретит</Text>
          <Text style={styles.caption}>«На месте» — по отметкам самих участников</Text>
        </PaperCard>
      </ScrollBody>
    </Screen>
  )
}

/**
 * The strip swaps the theme's ink and background, so it stands out as a reversed band in either
 * theme.
 */
const useStyles = themedStyles(theme => ({
  strip: {
    ...TEXT.smallLabel(theme),
    paddingVertical: 10,
    paddingHorizontal: 20,
    color: theme.bg,
    backgroundColor: theme.ink,
  },
  content: { flexGrow: 1, justifyContent: 'center', gap: 28, paddingTop: 24 },
  news: { alignItems: 'center', gap: 4 },
  check: { ...raisedPill(theme), marginBottom: 14, padding: 24, backgroundColor: theme.fillStrong },
  title: TEXT.hero(theme),
  count: TEXT.lead(theme),
  faces: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', rowGap: 12 },
  face: { width: 68, alignItems: 'center', gap: 4 },
  caption: TEXT.caption(theme),
  greeter: TEXT.title(theme),
}))
