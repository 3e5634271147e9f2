/** Explains what showing one's position during a meeting means, and starts it when the user agrees. */
import { View } from 'react-native'

import { getActivity } from '@/lib/activities/api'
import { useLoad } from '@/lib/async/useLoad'
import { useNow } from '@/lib/async/useNow'
import { usePageTitle } from '@/lib/device/window/pageTitle'
import { toMs } from '@/lib/text/format'
import { quoted } from '@/lib/text/quotes'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { ErrorLine } from '@/ui/fields/ErrorLine'
import { BottomBar } from '@/ui/screen/BottomBar'
import { goBack } from '@/ui/screen/goBack'
import { Header } from '@/ui/screen/Header'
import { Screen } from '@/ui/screen/Screen'
import { ScrollBody } from '@/ui/screen/ScrollBody'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { profileOf } from './recording/cadence'
import { Fact } from './sharing/Fact'
import { openRemedy } from './sharing/remedies'
import { useConsent } from './sharing/useConsent'

/**
 * Used when the meeting names no positive number of hours, and until it has loaded if the caller
 * gave none.
 */
const DEFAULT_HOURS = 24

interface Props {
  id: string
  /** Both stand in until the meeting has loaded. */
  title?: string
  hours?: number
}

/**
 * Shows the terms at once from what the caller passed in, then replaces them with the loaded
 * meeting's own. Agreeing goes through useConsent, which reports back the progress, a problem to
 * show and a sheet to lay over the screen.
 */
export function LocationConsent({ id, ...given }: Props) {
  const styles = useStyles()
  const now = useNow()
  // Loaded again when the app is resumed, as the host may have changed the times or the hours
  // meanwhile.
  const activity = useLoad(() => getActivity(id), [id], { onResume: true }).data
  const title = activity?.title ?? given.title
  // Once loaded, the meeting decides alone, even if it names no hours. Given 12 and a meeting with
  // 6, the text goes from 12 to 6; with a meeting that has none it goes to 24, not back to 12.
  const namedHours = (activity ? activity.trackingHours : given.hours) ?? 0
  const hours = namedHours > 0 ? namedHours : DEFAULT_HOURS
  // Stays false until the start is known, so the warning about being seen early appears only with
  // the loaded meeting.
  const isAhead = !!activity && toMs(activity.startsAt) > now
  // Two forms of the same word, one for the heading and one for use before the title. Until the
  // type is known, the wording is that of a trip.
  const [at, of] = activity && activity.type !== 'trip' ? ['на встрече', 'встречи'] : ['в поездке', 'поездки']
  const { allow, isBusy, problem, sheet } = useConsent({ id, title, profile: activity && profileOf(activity) })
  const settings = problem?.settings
  const heading = `Геопозиция ${at}`
  usePageTitle(heading)

  // Agreeing has to wait for the meeting, whose profile the sharing needs. Declining is possible
  // before that, but not while a start is under way.
  const footer = (
    <BottomBar>
      <Text style={styles.note}>В списке участников видно, кто делится.</Text>
      <PrimaryAction size="lg" label="Показывать меня" loading={isBusy} disabled={!activity} onPress={allow} />
      <SecondaryAction size="lg" label="Без геопозиции" disabled={isBusy} onPress={goBack} />
    </BottomBar>
  )

  return (
    <Screen header={<Header />} footer={footer}>
      <ScrollBody style={styles.body}>
        <Text role="heading" style={styles.heading}>
          {heading}
        </Text>
        <Text style={styles.lead}>
          Если включить, участники {title ? `${of} ${quoted(title)}` : of} будут видеть, где вы находитесь.
        </Text>
        <View>
          <Fact
            isFirst
            icon="eye"
            title="Вы видите, где все участники"
            body={`Карту ${of} видно в любом случае — даже если своё положение вы не показываете.`}
          />
          <Fact
            icon="pin"
            title="Вас видят, только пока вы показываетесь"
            body={`Участники видят положение и пройденный маршрут. Выключится само через ${hours} ч${isAhead ? ' после начала. Вас увидят сразу, ещё до начала' : ''}.`}
          />
          <Fact
            icon="close"
            title="Выключить можно в любой момент"
            body="Кнопкой на карте. После выключения новые точки другим не показываются."
          />
        </View>
        {problem && <ErrorLine>{problem.text}</ErrorLine>}
        {settings && <SecondaryAction label={settings.label} onPress={() => openRemedy(settings.remedy)} />}
      </ScrollBody>
      {sheet}
    </Screen>
  )
}

const useStyles = themedStyles(theme => ({
  body: { gap: 10 },
  heading: TEXT.headline(theme),
  lead: TEXT.lead(theme),
  note: { ...TEXT.hint(theme), textAlign: 'center' },
}))
