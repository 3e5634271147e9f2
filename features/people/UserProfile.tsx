/** One person as others see them, with what can be done about them. */
import { router } from 'expo-router'
import { useState } from 'react'

import { useAuth } from '@/lib/account/session'
import { useLoad } from '@/lib/async/useLoad'
import { getProfile } from '@/lib/people/api'
import { toMs } from '@/lib/text/format'
import { BottomBar } from '@/ui/screen/BottomBar'
import { Header } from '@/ui/screen/Header'
import { Screen } from '@/ui/screen/Screen'
import { ActionSheet } from '@/ui/sheets/ActionSheet'
import { Spinner } from '@/ui/states/Spinner'

import { NoProfile } from './user/NoProfile'
import { ProfileActions } from './user/ProfileActions'
import { ProfileBody } from './user/ProfileBody'
import { useContact } from './user/useContact'

export function UserProfile({ id }: { id: string }) {
  const { user: viewer } = useAuth()
  // False as well when nobody is signed in, since `viewer?.id` is then undefined.
  const isSelf = viewer?.id === id
  // The id is the dependency, so moving to another person loads that person's profile.
  const { state, data: profile, error, retry } = useLoad(() => getProfile(id), [id], { onFocus: true })
  // Called before the early return below, as hooks must be, so the name is still undefined until
  // the profile is there.
  const contact = useContact(id, profile?.user.name)
  // The function itself is passed, not its result: React calls it for the first render only. The
  // time then stays fixed while the screen is mounted, and later renders compare against the same
  // moment.
  const [openedAt] = useState(Date.now)
  const [isMenuOpen, setMenuOpen] = useState(false)

  // Asks for the data and not for the state, so a profile already held stays on screen whatever a
  // later load is doing.
  if (!profile) {
    return (
      <Screen header={<Header />}>
        {state === 'loading' ? <Spinner fill /> : <NoProfile error={error} onRetry={retry} />}
      </Screen>
    )
  }

  const { name } = profile.user
  const { isBlocked, toggleBlock } = contact
  // True if at least one shared meeting starts after the screen was opened. Opened at 18:00, a
  // meeting at 19:00 counts and one at 17:00 doesn't. Without trust data or a shared list it is
  // false.
  const meetsSoon = !!profile.trust?.sharedList?.some(({ startsAt }) => toMs(startsAt) > openedAt)
  const report = () => router.push({ pathname: '/report', params: { userId: id, name } })

  // One's own profile has no menu button, which is the only way to the sheet with reporting and
  // blocking. The block option is marked as dangerous only in the direction that blocks.
  return (
    <Screen
      header={
        <Header right={isSelf ? undefined : [{ icon: 'more', label: 'Ещё', onPress: () => setMenuOpen(true) }]} />
      }
      footer={
        <BottomBar>
          <ProfileActions id={id} isSelf={isSelf} meetsSoon={meetsSoon} contact={contact} />
        </BottomBar>
      }
    >
      <ProfileBody profile={profile} isSelf={isSelf} isBlocked={isBlocked} />
      <ActionSheet
        visible={isMenuOpen}
        onClose={() => setMenuOpen(false)}
        title={name}
        options={[
          { icon: 'flag', label: 'Пожаловаться', onPress: report },
          {
            icon: 'ban',
            label: isBlocked ? 'Разблокировать' : 'Заблокировать',
            danger: !isBlocked,
            onPress: toggleBlock,
          },
        ]}
      />
    </Screen>
  )
}
