/*
 * Lays out the page of one person: avatar, name, handle and bio if there are any, then shared
 * meetings, trust signals and a notice when the person is blocked. Without trust neither the
 * meetings nor the signals appear. On one's own profile the step line and the shared meetings are
 * left out.
 */
import { View } from 'react-native'

import { useAuth } from '@/lib/account/session'
import { usePageTitle } from '@/lib/device/window/pageTitle'
import type { OtherProfile } from '@/lib/people/api'
import { handleOf } from '@/lib/people/person'
import { PaperCard } from '@/ui/cards/PaperCard'
import { Avatar } from '@/ui/faces/Avatar'
import { ScrollBody } from '@/ui/screen/ScrollBody'
import { Text } from '@/ui/Text'
import { SHAPE, TEXT, themedStyles } from '@/ui/theme'

import { SharedMeetings } from './SharedMeetings'
import { TrustSignals } from './TrustSignals'
import { stepLine } from './trustTexts'

interface Props {
  profile: OtherProfile
  isSelf: boolean
  isBlocked: boolean
}

export function ProfileBody({ profile, isSelf, isBlocked }: Props) {
  const styles = useStyles()
  // The viewer is needed as the first of the two faces on the shared meetings; with no user in the
  // session that section is skipped.
  const { user: viewer } = useAuth()
  const { user, trust } = profile
  usePageTitle(user.name)
  // True when there are shared meetings to list. It also goes to TrustSignals as hideShared, so
  // their number isn't told twice on the page. With an empty list it is false, and TrustSignals
  // can still give the bare number: sharedActivities of 11 with nothing listed becomes the line «У
  // вас 11 общих встреч».
  const listsShared = !isSelf && !!trust?.sharedList?.length
  return (
    <ScrollBody style={styles.content}>
      <View style={styles.head}>
        <Avatar {...user} size={80} tone="ink" />
        <Text role="heading" style={styles.name}>
          {user.name}
        </Text>
        {!!user.nickname && <Text style={styles.handle}>{handleOf(user)}</Text>}
        {!isSelf && (
          <View style={styles.step}>
            <Text style={styles.stepText}>{stepLine(profile)}</Text>
          </View>
        )}
        {!!user.bio && <Text style={styles.bio}>{user.bio}</Text>}
      </View>
      {listsShared && viewer && <SharedMeetings trust={trust} pair={[viewer, user]} />}
      {trust && <TrustSignals trust={trust} self={isSelf} hideShared={listsShared} />}
      {isBlocked && (
        <PaperCard>
          <Text style={styles.blocked}>Вы заблокировали этого человека</Text>
          <Text style={styles.note}>
            Личная переписка закрыта, и в поиске вы не встретитесь. Общие встречи и их чаты остаются. Он об этом не
            уведомлён.
          </Text>
        </PaperCard>
      )}
    </ScrollBody>
  )
}

const useStyles = themedStyles(theme => ({
  content: { gap: 18 },
  head: { alignItems: 'center' },
  name: { ...TEXT.headline(theme), maxWidth: '100%', marginTop: 10, textAlign: 'center' },
  handle: TEXT.detail(theme),
  step: {
    marginTop: 10,
    paddingVertical: 6,
    paddingHorizontal: 14,
    borderRadius: SHAPE.radiusPill,
    backgroundColor: theme.ink,
  },
  stepText: { ...TEXT.smallLabel(theme), textAlign: 'center', color: theme.bg },
  bio: { ...TEXT.paragraph(theme), maxWidth: '100%', marginTop: 12, textAlign: 'center' },
  blocked: TEXT.strong(theme),
  note: TEXT.note(theme),
}))
