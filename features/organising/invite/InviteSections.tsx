import { View } from 'react-native'

import { getActivity } from '@/lib/activities/api'
import { opensByLink } from '@/lib/activities/rules'
import { personalInviteText } from '@/lib/activities/texts'
import { useLoad } from '@/lib/async/useLoad'
import { copyText } from '@/lib/device/sharing/copyText'
import type { Activity } from '@/lib/records'
import { activityLink, displayLink } from '@/lib/text/links'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { FailedRow } from '@/ui/states/FailedRow'
import { Text } from '@/ui/Text'
import { outlinedCard, TEXT, themedStyles } from '@/ui/theme'
import { notify } from '@/ui/toast/toast'

import { inviteBySms } from './inviteBySms'
import { InviteFaces } from './InviteFaces'

interface Props {
  activityId: string
  onInvited: (userId: string) => void
}

/** The ways to invite that need no search. All of them tell of the activity: without it there are none. */
export function InviteSections({ activityId, onInvited }: Props) {
  const styles = useStyles()
  const { state, data: activity, reload } = useLoad(() => getActivity(activityId), [activityId])
  if (state === 'failed') return <FailedRow text="Встреча не загрузилась" onRetry={reload} />
  if (!activity) return null

  return (
    <View style={styles.sections}>
      <InviteFaces
        activity={activity}
        limit={6}
        title="Круг"
        caption="были на таких встречах или в вашем круге"
        onInvited={onInvited}
      />
      {opensByLink(activity) && <ReadyText activity={activity} />}
      <View style={styles.section}>
        <Text role="heading" level={2} style={styles.title}>
          Из контактов
        </Text>
        <SecondaryAction label="Позвать из контактов — SMS" onPress={() => inviteBySms(activity)} />
      </View>
    </View>
  )
}

/** With the public link, for any chat. */
function ReadyText({ activity }: { activity: Activity }) {
  const styles = useStyles()
  const link = activityLink(activity.id)
  const copy = async () => {
    if (await copyText(personalInviteText(null, activity, link))) notify('Скопировано', 'Вставьте текст в любой чат.')
    else notify('Не получилось скопировать', 'Выделите текст и скопируйте вручную.')
  }

  return (
    <View style={styles.section}>
      <Text role="heading" level={2} style={styles.title}>
        По ссылке
      </Text>
      <View style={styles.box}>
        <Text selectable style={styles.text}>
          {personalInviteText(null, activity, '').trimEnd()}
        </Text>
        <Text numberOfLines={1} style={styles.link}>
          {displayLink(link)}
        </Text>
      </View>
      <PrimaryAction size="lg" label="Скопировать" onPress={copy} />
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  sections: { gap: 22 },
  section: { gap: 10 },
  title: TEXT.title(theme),
  box: { ...outlinedCard(theme), gap: 6, padding: 16 },
  text: TEXT.paragraph(theme),
  link: TEXT.meta(theme),
}))
