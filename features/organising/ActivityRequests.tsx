/** The people who have asked to join, for the host to let in or turn down. */
import { View } from 'react-native'

import { GONE_TITLE } from '@/lib/activities/texts'
import { useTimeOfDrawing } from '@/lib/async/useTimeOfDrawing'
import { useShieldAfterMove } from '@/lib/device/taps/useShieldAfterMove'
import { usePageTitle } from '@/lib/device/window/pageTitle'
import { openProfile } from '@/lib/people/person'
import { plural } from '@/lib/text/format'
import { RowButton } from '@/ui/buttons/RowButton'
import { TextLink } from '@/ui/buttons/TextLink'
import { PersonLine } from '@/ui/faces/PersonLine'
import { BackBar } from '@/ui/screen/BackBar'
import { ListBody } from '@/ui/screen/ListBody'
import { Screen } from '@/ui/screen/Screen'
import { KeepRoom } from '@/ui/states/KeepRoom'
import { ListState } from '@/ui/states/ListState'
import { Notice } from '@/ui/states/Notice'
import { Spinner } from '@/ui/states/Spinner'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { ApprovalRow } from './requests/ApprovalRow'
import { type JoinRequests, useJoinRequests } from './requests/useJoinRequests'
import { waitingTime } from './requests/waitingTime'

export function ActivityRequests({ id }: { id: string }) {
  const styles = useStyles()
  const {
    list,
    isGone,
    waiting,
    busyIds,
    decideRequest,
    requiresApproval,
    lacksApproval,
    switching,
    setAcceptEveryone,
  } = useJoinRequests(id)
  const shield = useShieldAfterMove(list.data && String(waiting.map(request => request.id)))
  const now = useTimeOfDrawing()
  usePageTitle('Заявки')
  if (isGone) {
    return (
      <Screen header={<BackBar />}>
        <Notice fill text={GONE_TITLE} />
      </Screen>
    )
  }
  const count = waiting.length
  return (
    <Screen header={<BackBar />}>
      <ListBody
        {...list.pull}
        data={waiting}
        keyExtractor={request => request.id}
        renderItem={({ item: request, index }) => (
          <PersonLine
            person={request}
            detail={request.requestedAt && waitingTime(request.requestedAt, now)}
            onPress={() => openProfile(request.id)}
            wraps
            style={shield}
            action={
              <View style={styles.answers}>
                <TextLink
                  label="Отклонить"
                  spoken={`Отклонить заявку: ${request.name}`}
                  disabled={busyIds.includes(request.id)}
                  onPress={() => decideRequest(request, 'reject')}
                />
                <RowButton
                  label="Принять"
                  spoken={`Принять заявку: ${request.name}`}
                  accent={index === 0}
                  disabled={busyIds.includes(request.id)}
                  onPress={() => decideRequest(request, 'approve')}
                />
              </View>
            }
          />
        )}
        ListHeaderComponent={
          <View style={styles.head}>
            <Text role="heading" style={styles.title}>
              Заявки
            </Text>
            {!lacksApproval && (
              <KeepRoom until={requiresApproval != null}>
                <ApprovalRow
                  title="Принимать всех сразу"
                  hint="Без вашего ответа; ждущих примем сейчас"
                  value={requiresApproval === false}
                  disabled={switching}
                  onChange={setAcceptEveryone}
                />
              </KeepRoom>
            )}
            {count > 0 && (
              <Text style={styles.note}>
                {count} {plural(count, 'заявка ждёт', 'заявки ждут', 'заявок ждут')} ответа
              </Text>
            )}
          </View>
        }
        ListEmptyComponent={<NoRequests list={list} />}
      />
    </Screen>
  )
}

function NoRequests({ list }: Pick<JoinRequests, 'list'>) {
  const styles = useStyles()
  if (list.state === 'loading') return <Spinner style={styles.state} />
  if (!list.error)
    return <ListState emptyTitle="Заявок нет." emptyHint="Здесь появятся те, кто попросился на встречу." />
  return (
    <View style={styles.state}>
      <Text role="alert" style={styles.note}>
        Не удалось загрузить заявки.
      </Text>
      <RowButton label="Обновить" onPress={list.reload} />
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  head: { gap: 16 },
  title: TEXT.headline(theme),
  state: { alignItems: 'center', gap: 12, marginTop: 60 },
  note: TEXT.note(theme),
  answers: { flexDirection: 'row', alignItems: 'center', gap: 16 },
}))
