/** Who is in a community and who asks to be. Its owner and admins add and remove people here. */
import type { FlashListRef } from '@shopify/flash-list'
import { useRef, useState } from 'react'
import { View } from 'react-native'

import { isGoneOrClosed, isNotFound } from '@/lib/client/api'
import { useShieldAfterMove } from '@/lib/device/taps/useShieldAfterMove'
import { openProfile } from '@/lib/people/person'
import type { CommunityMember } from '@/lib/records'
import { RowButton } from '@/ui/buttons/RowButton'
import { Section } from '@/ui/cards/Section'
import { PersonLine } from '@/ui/faces/PersonLine'
import { Header } from '@/ui/screen/Header'
import { ListBody } from '@/ui/screen/ListBody'
import { Screen } from '@/ui/screen/Screen'
import { Notice } from '@/ui/states/Notice'
import { Unloaded } from '@/ui/states/Unloaded'

import { AddMembers } from './members/AddMembers'
import { MemberRow, RemovalQuestion } from './members/MemberRow'
import { useMembers } from './members/useMembers'
import { COMMUNITY_GONE } from './page/useCommunity'

const TITLE = 'Участники'

/** A text is a heading. */
type Row = CommunityMember | string

/**
 * Serves both the list's keys and the search for a row's place. A heading is its own key, so a
 * changed count makes it a new row.
 */
const keyOf = (row: Row): string => (typeof row === 'string' ? row : row.id)

export function CommunityMembers({ id }: { id: string }) {
  const { loaded, isEditor, mayRemove, busyId, add, decide, remove } = useMembers(id)
  const list = useRef<FlashListRef<Row>>(null)
  const [confirmingId, setConfirmingId] = useState<string>()
  const entries = loaded.data?.entries ?? []
  const requests = entries.filter(({ status }) => status === 'pending')
  // The string changes whenever a request comes, goes or changes place: "a,b" becomes "b" once a
  // is answered and the rows below move up. The hook has to stand before the early return, hence
  // the undefined while nothing is loaded.
  const shield = useShieldAfterMove(loaded.data && String(requests.map(keyOf)))
  // Asks for data, not for the absence of an error: a list once loaded stays on screen even if
  // `loaded` carries an error.
  if (!loaded.data) {
    // A community that is not found and one that keeps its list closed get different words. For
    // other errors `gone` is false, and this text is not used.
    const refusal = isNotFound(loaded.error) ? COMMUNITY_GONE : 'Список участников закрыт.'
    return <Unloaded title={TITLE} of={loaded} gone={isGoneOrClosed(loaded.error) && refusal} />
  }

  const members = entries.filter(({ status }) => status !== 'pending')
  // Headings are rows like any other and count in every index. Two requests and five members make
  // nine rows, with the second heading at index 3. Without requests there is one group, which
  // needs no heading.
  const rows: Row[] =
    requests.length > 0
      ? [`Заявки · ${requests.length}`, ...requests, `Состоят · ${members.length}`, ...members]
      : members

  /** The question is much taller than the row it replaces: near the bottom edge its slider would be out of sight. */
  function openQuestion(memberId: string): void {
    setConfirmingId(memberId)
    // The question takes the place of the member's row, so the index found before the change still
    // holds after it.
    const index = rows.findIndex(row => keyOf(row) === memberId)
    // Waits a frame for the question to be in the list before it is moved to the middle. A scroll
    // that fails is ignored, as the question is open anyway.
    requestAnimationFrame(() =>
      list.current?.scrollToIndex({ index, viewPosition: 0.5, animated: true }).catch(() => {}),
    )
  }
  // Removing takes time, and the question may be open for somebody else by its end. Closing
  // therefore touches the state only if it still names the same member.
  const closeQuestion = (memberId: string) => setConfirmingId(open => (open === memberId ? undefined : open))

  const renderRow = ({ item: row }: { item: Row }) => {
    if (typeof row === 'string') return <Section title={row} />
    const isBusy = row.id === busyId
    if (row.status === 'pending') {
      const answers = (
        <View style={{ flexDirection: 'row', gap: 10 }}>
          <RowButton
            accent
            label="Принять"
            spoken={`Принять заявку: ${row.name}`}
            disabled={isBusy}
            onPress={() => decide(row, true)}
          />
          <RowButton
            label="Отклонить"
            spoken={`Отклонить заявку: ${row.name}`}
            disabled={isBusy}
            onPress={() => decide(row, false)}
          />
        </View>
      )
      const open = () => openProfile(row.id)
      return <PersonLine person={row} size={40} onPress={open} wraps style={shield} action={answers} />
    }
    // The right is checked again here, not just when the question is opened: if it is lost
    // meanwhile, the plain row comes back, without a way to remove.
    if (row.id !== confirmingId || !mayRemove(row)) {
      return <MemberRow member={row} onRemove={mayRemove(row) ? openQuestion : undefined} />
    }
    // The question closes once `remove` reports success. Otherwise it stays open, so the user can
    // try again or cancel.
    return (
      <RemovalQuestion
        name={row.name}
        busy={isBusy}
        onConfirm={async () => (await remove(row)) && closeQuestion(row.id)}
        onCancel={() => closeQuestion(row.id)}
      />
    )
  }

  // Item types let the list reuse a cell for a row of the same kind. The notice sits in the footer
  // because the list need not be empty when there are no members: requests may still fill it.
  // `AddMembers` gets all entries, so those who have asked to join count as known, too.
  return (
    <Screen header={<Header title={TITLE} />}>
      <ListBody
        ref={list}
        data={rows}
        keyExtractor={keyOf}
        getItemType={row => (typeof row === 'string' ? 'heading' : row.status)}
        renderItem={renderRow}
        ListHeaderComponent={isEditor ? <AddMembers known={entries} busyId={busyId} onAdd={add} /> : null}
        ListFooterComponent={members.length === 0 ? <Notice text="Пока никого." /> : null}
      />
    </Screen>
  )
}
