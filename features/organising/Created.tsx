/** Follows the publishing of an activity: its link is already copied, and the first invitations are at hand. */
import { Redirect, useRouter } from 'expo-router'
import { View } from 'react-native'

import { useAuth } from '@/lib/account/session'
import { getActivity } from '@/lib/activities/api'
import { hostShareAction, nounsOf } from '@/lib/activities/rules'
import { useLoad } from '@/lib/async/useLoad'
import { useToday } from '@/lib/async/useNow'
import { copyText } from '@/lib/device/sharing/copyText'
import { usePageTitle } from '@/lib/device/window/pageTitle'
import { activityLink } from '@/lib/text/links'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { Icon } from '@/ui/icons/Icon'
import { BottomNoteBar } from '@/ui/screen/BottomNoteBar'
import { Screen } from '@/ui/screen/Screen'
import { ScrollBody } from '@/ui/screen/ScrollBody'
import { LoadingScreen } from '@/ui/states/LoadingScreen'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles, useTheme } from '@/ui/theme'

import { ChatPreviewCard } from './ChatPreviewCard'
import { type CreatedFacts, createdFacts, type CreatedParams, factsLine } from './created/createdFacts'
import { InviteFaces } from './invite/InviteFaces'
import { useActivityShareSheet } from './useActivityShareSheet'

/**
 * Tells the host who can find the activity and what to do next. The first match wins, so the order
 * of the tests matters.
 */
function subtitleOf({ visibility, communityId }: CreatedFacts): string {
  if (visibility === 'inviteOnly') return 'Она для приглашённых — по ссылке её не откроют. Позовите людей лично.'
  // Must come before the plain 'linkOnly' case, which would otherwise tell the host of a community
  // activity that the link is the only way in.
  if (visibility === 'linkOnly' && communityId) {
    return 'В ленте её нет, но участники сообщества могут её увидеть. Отправьте ссылку всем, кого зовёте.'
  }
  if (visibility === 'linkOnly') return 'В ленте её нет — войти можно только по ссылке. Отправьте её тем, кого зовёте.'
  // Also the answer when the visibility is unknown, since facts may lack it.
  return 'В ленте её увидят все рядом. Вставьте ссылку в чат или позовите лично.'
}

/**
 * Chooses between three outcomes: the facts are known, they are still loading, or they can't be
 * had and the activity's own page takes over.
 */
export function Created({ id, params }: { id: string; params: CreatedParams }) {
  // The record is asked for only when the address brings no title, the one fact createdFacts
  // insists on. With a title of "Чай" the page appears at once without a request, and other gaps
  // in the address stay gaps. An empty title counts as missing here and in createdFacts alike.
  const activity = useLoad(() => getActivity(id), [id], { enabled: !params.title, once: true })
  const facts = createdFacts(params, activity.data)
  // The page proper is a component of its own, so its hooks, with the copying of the link among
  // them, don't run before there are facts.
  if (facts) return <Published id={id} facts={facts} />
  // The activity's own page can say what is wrong with it.
  return activity.state === 'loading' ? <LoadingScreen /> : <Redirect href={`/activity/${encodeURIComponent(id)}`} />
}

function Published({ id, facts }: { id: string; facts: CreatedFacts }) {
  const styles = useStyles()
  const { ink } = useTheme()
  const router = useRouter()
  const { user } = useAuth()
  // Handed to factsLine as its present moment, against which the day of the start is worded.
  const today = useToday()
  const share = useActivityShareSheet('created')
  // The default serves the wording and the share sheet, while facts.type itself may stay
  // undefined. That is why type is written after the spread of facts when the sheet is opened.
  const { type = 'coffee', visibility } = facts

  // Splits the page in two: a personal activity gets a button to the invite page, while any other
  // gets the preview, the button for the chat and the faces.
  const isPersonal = hostShareAction(visibility) === 'invite'
  // Runs once for this id, and not at all for a personal activity. Only an outcome of false
  // changes the title to "Ссылка готова"; no outcome yet still reads as copied.
  const copying = useLoad(() => copyText(activityLink(id)), [id], { enabled: !isPersonal, once: true })
  // It takes a moment and hardly ever fails, so the title doesn't wait for it.
  const isCopied = !isPersonal && copying.data !== false
  const created = type === 'trip' ? 'Поездка создана' : 'Встреча создана'
  const linked = isCopied ? 'Ссылка скопирована' : 'Ссылка готова'
  // A personal trip reads "Поездка создана", while a trip with a link reads "Ссылка скопирована":
  // the type shows in the title only when there is no link to speak of.
  const title = isPersonal ? created : linked
  usePageTitle(title)

  // Opening the activity replaces this page, so going back doesn't return to it; the invite page
  // is pushed on top, so going back does.
  return (
    <Screen
      footer={
        <BottomNoteBar>
          <SecondaryAction
            size="lg"
            label={`Открыть ${nounsOf(type).accusative}`}
            onPress={() => router.replace({ pathname: '/activity/[id]', params: { id } })}
          />
        </BottomNoteBar>
      }
    >
      <ScrollBody style={styles.body}>
        <View style={styles.head}>
          <View style={styles.titleLine}>
            <Text role="heading" style={styles.title}>
              {title}
            </Text>
            {isCopied && <Icon name="check" size={22} strokeWidth={3} color={ink} />}
          </View>
          <Text style={styles.subtitle}>{subtitleOf(facts)}</Text>
        </View>
        {isPersonal ? (
          <PrimaryAction
            size="lg"
            label="Позвать лично"
            onPress={() => router.push({ pathname: '/activity/[id]/invite', params: { id } })}
          />
        ) : (
          <>
            <ChatPreviewCard
              hostName={user?.name}
              initials={user?.initials}
              avatarUrl={user?.avatarUrl}
              title={facts.title}
              line={factsLine(facts, today)}
            />
            <PrimaryAction
              size="lg"
              label="Отправить в чат"
              onPress={() => share.open({ ...facts, id, type }, 'host')}
            />
            <InviteFaces activity={{ ...facts, id }} title="Позвать лично" />
          </>
        )}
      </ScrollBody>
      {share.sheet}
    </Screen>
  )
}

/**
 * The title may shrink and wrap, which keeps the check mark beside it on the screen.
 */
const useStyles = themedStyles(theme => ({
  body: { gap: 20, paddingTop: 32 },
  head: { gap: 6 },
  /** On a narrow phone title and sign just fit into a line. */
  titleLine: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  title: { ...TEXT.headline(theme), flexShrink: 1 },
  subtitle: TEXT.lead(theme),
}))
