/** The people who have asked to join, for the host to let in or turn down. */
import { View } from 'react-native'

import { GONE_TITLE } from '@/lib/activities/texts'
import { useTimeOfDrawing } from '@/lib/async/useTimeOfDrawing'
import { isNotFound } from '@/lib/client/api'
import { usePageTitle } from '@/lib/device/window/pageTitle'
import { openProfile } from '@/lib/people/person'
import { plural } from '@/lib/text/format'
import { RowButton } from '@/ui/buttons/RowButton'
import { TextLink } from '@/ui/buttons/TextLink'
import { PersonLine } from '@/ui/faces/PersonLine'
import { BackBar } from '@/ui/screen/BackBar'
import { Screen } from '@/ui/screen/Screen'
import { ScrollBody } from '@/ui/screen/ScrollBody'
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
  const requests = useJoinRequests(id)
  usePageTitle('Заявки')
  const { list, requiresApproval, lacksApproval, switching, setAcceptEveryone } = requests
  if (isNotFound(list.error)) {
    return (
      <Screen header={<BackBar />}>
        <Notice fill text={GONE_TITLE} />
      </Screen>
    )
  }
  return (
    <Screen header={<BackBar />}>
      <ScrollBody style={styles.body} {...list.pull}>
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
        <Waiting {...requests} />
      </ScrollBody>
    </Screen>
  )
}

function Waiting({ list, waiting, busyIds, decideRequest }: JoinRequests) {
  const styles = useStyles()
  const now = useTimeOfDrawing()
  const count = waiting.length

  if (list.state === 'loading') return <Spinner style={styles.state} />
  if (count === 0 && list.error) {
    return (
      <View style={styles.state}>
        <Text role="alert" style={styles.note}>
          Не удалось загрузить заявки.
        </Text>
        <RowButton label="Обновить" onPress={list.reload} />
      </View>
    )
  }
  if (count === 0)
    return <ListState emptyTitle="Заявок нет." emptyHint="Здесь появятся те, кто попросился на встречу." />
  return (
    <View>
      <Text style={styles.note}>
        {count} {plural(count, 'заявка ждёт', 'заявки ждут', 'заявок ждут')} ответа
      </Text>
      {waiting.map((request, index) => {
        const isBusy = busyIds.includes(request.id)
        return (
          <PersonLine
            key={request.id}
            person={request}
            detail={request.requestedAt && waitingTime(request.requestedAt, now)}
            onPress={() => openProfile(request.id)}
            wraps
            action={
              <View style={styles.answers}>
                <TextLink
                  label="Отклонить"
                  spoken={`Отклонить заявку: ${request.name}`}
                  hitSlop={{ top: 12, bottom: 12 }}
                  disabled={isBusy}
                  onPress={() => decideRequest(request, 'reject')}
                  textStyle={styles.reject}
                />
                <RowButton
                  label="Принять"
                  accent={index === 0}
                  disabled={isBusy}
                  onPress={() => decideRequest(request, 'approve')}
                />
              </View>
            }
          />
        )
      })}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  body: { gap: 16 },
  title: TEXT.headline(theme),
  state: { alignItems: 'center', gap: 12, marginTop: 60 },
  note: TEXT.note(theme),
  answers: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  reject: TEXT.hint(theme),
}))
