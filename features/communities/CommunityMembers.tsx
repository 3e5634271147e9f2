/** Who is in a community and who asks to be. Its owner and admins add and remove people here. */
import type { FlashListRef } from '@shopify/flash-list'
import { useRef, useState } from 'react'

import { isGoneOrClosed } from '@/lib/client/api'
import type { CommunityMember } from '@/lib/records'
import { Header } from '@/ui/screen/Header'
import { ListBody } from '@/ui/screen/ListBody'
import { Screen } from '@/ui/screen/Screen'
import { Notice } from '@/ui/states/Notice'
import { Unloaded } from '@/ui/states/Unloaded'

import { AddMembers } from './members/AddMembers'
import { MemberRow, RemovalQuestion } from './members/MemberRow'
import { Requests } from './members/Requests'
import { useMembers } from './members/useMembers'
import { COMMUNITY_GONE } from './page/useCommunity'

const TITLE = 'Участники'

export function CommunityMembers({ id }: { id: string }) {
  const { loaded, isEditor, mayRemove, busyId, add, decide, remove } = useMembers(id)
  const list = useRef<FlashListRef<CommunityMember>>(null)
  const [confirmingId, setConfirmingId] = useState<string>()
  if (!loaded.data) {
    return <Unloaded title={TITLE} of={loaded} gone={isGoneOrClosed(loaded.error) && COMMUNITY_GONE} />
  }

  const { entries } = loaded.data
  const requests = entries.filter(({ status }) => status === 'pending')
  const members = entries.filter(({ status }) => status !== 'pending')

  /** The question is much taller than the row it replaces: near the bottom edge its slider would be out of sight. */
  function openQuestion(memberId: string): void {
    setConfirmingId(memberId)
    const index = members.findIndex(member => member.id === memberId)
    requestAnimationFrame(() =>
      list.current?.scrollToIndex({ index, viewPosition: 0.5, animated: true }).catch(() => {}),
    )
  }
  const closeQuestion = (memberId: string) => setConfirmingId(open => (open === memberId ? undefined : open))

  return (
    <Screen header={<Header title={TITLE} />}>
      <ListBody
        ref={list}
        data={members}
        keyExtractor={member => member.id}
        renderItem={({ item: member }) =>
          member.id === confirmingId && mayRemove(member) ? (
            <RemovalQuestion
              name={member.name}
              busy={member.id === busyId}
              onConfirm={async () => (await remove(member)) && closeQuestion(member.id)}
              onCancel={() => closeQuestion(member.id)}
            />
          ) : (
            <MemberRow member={member} onRemove={mayRemove(member) ? openQuestion : undefined} />
          )
        }
        ListHeaderComponent={
          <>
            {isEditor && <AddMembers known={entries} busyId={busyId} onAdd={add} />}
            {requests.length > 0 && (
              <Requests requests={requests} memberCount={members.length} busyId={busyId} onDecide={decide} />
            )}
          </>
        }
        ListEmptyComponent={<Notice text="Пока никого." />}
      />
    </Screen>
  )
}
