/** Who is in a community and who asks to be. Its owner and admins add and remove people here. */
import { useState } from 'react'

import { Header } from '@/ui/screen/Header'
import { ListBody } from '@/ui/screen/ListBody'
import { Screen } from '@/ui/screen/Screen'
import { Spinner } from '@/ui/states/Spinner'

import { AddMembers } from './members/AddMembers'
import { MemberRow, RemovalQuestion } from './members/MemberRow'
import { Requests } from './members/Requests'
import { useMembers } from './members/useMembers'
import { Notice } from './page/Notice'

export function CommunityMembers({ id }: { id: string }) {
  const { entries, isEditor, mayRemove, busyId, add, decide, remove } = useMembers(id)
  const [confirmingId, setConfirmingId] = useState<string>()
  const requests = entries?.filter(({ status }) => status === 'pending') ?? []
  const members = entries?.filter(({ status }) => status !== 'pending') ?? []

  const closeQuestion = (memberId: string) => setConfirmingId(open => (open === memberId ? undefined : open))

  return (
    <Screen header={<Header title="Участники" />}>
      {entries ? (
        <ListBody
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
              <MemberRow member={member} onRemove={mayRemove(member) ? setConfirmingId : undefined} />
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
      ) : (
        <Spinner fill />
      )}
    </Screen>
  )
}
