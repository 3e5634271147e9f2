/*
 * Fills the bottom bar from two separate questions: `canHost` decides on the meeting button, and
 * `membershipOffer` picks at most one membership part. Joining and leaving are carried out by the
 * caller, who reports back through `busy`.
 */
import { router } from 'expo-router'

import { canHost } from '@/lib/people/rights'
import type { Community } from '@/lib/records'
import { Button } from '@/ui/buttons/Button'
import { BottomBar } from '@/ui/screen/BottomBar'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { membershipOffer } from './dockRules'

interface Props {
  community: Community
  /** Joining or leaving is under way. */
  busy: boolean
  join: () => Promise<unknown>
  leave: () => Promise<void>
}

/**
 * Only the id travels, as a route parameter, not the community's record.
 */
export const callMeeting = (communityId: string): void => router.push({ pathname: '/create', params: { communityId } })

/** The foot of a community's page: calling a meeting in its name, and the viewer's membership. */
export function CommunityDock({ community, busy, join, leave }: Props) {
  const styles = useStyles()
  // null matches none of the comparisons below, so no membership part is drawn for it.
  const offer = membershipOffer(community)
  // Shared by 'request' and 'join': both call the same `join` and differ only in the label, which
  // gives way to the progress text while `busy`.
  const joinButton = (label: string) => <Button label={busy ? 'Вступаем…' : label} disabled={busy} onPress={join} />
  return (
    <BottomBar>
      {canHost(community.myRole) && <Button label="Созвать встречу" onPress={() => callMeeting(community.id)} />}
      {offer === 'rejected' && (
        <Text style={styles.note}>Заявку отклонили. Написать собственнику можно в личных сообщениях.</Text>
      )}
      {offer === 'pending' && <Button variant="secondary" label="Заявка на рассмотрении" disabled />}
      {offer === 'leave' && (
        <Button variant="ghost" label={busy ? 'Выходим…' : 'Выйти из сообщества'} disabled={busy} onPress={leave} />
      )}
      {offer === 'request' && joinButton('Подать заявку')}
      {offer === 'join' && joinButton('Вступить')}
    </BottomBar>
  )
}

const useStyles = themedStyles(theme => ({
  note: { ...TEXT.note(theme), textAlign: 'center' },
}))
