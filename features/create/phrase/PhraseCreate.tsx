/*
 * Draws the screen that creates a meeting from a single sentence. The form and its actions come in
 * from the wizard; this screen itself keeps only which sheet is open and whether the last attempt
 * came too late. phraseWords turns the form into the words shown, a tap on a word opens its sheet
 * in PhraseSheets, and the sheet's change comes back as a new form. The main button goes through
 * tryPublish, which checks the start before it calls publish.
 */
import { useRef, useState } from 'react'
import { type ScrollView, View } from 'react-native'

import { ChatPreviewCard } from '@/features/organising/ChatPreviewCard'
import { useAuth } from '@/lib/account/session'
import { opensByLink } from '@/lib/activities/rules'
import { useNow } from '@/lib/async/useNow'
import { usePageTitle } from '@/lib/device/window/pageTitle'
import { dotted } from '@/lib/text/dotted'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { TextLink } from '@/ui/buttons/TextLink'
import { InkCard } from '@/ui/cards/InkCard'
import { PhraseCard } from '@/ui/cards/PhraseCard'
import { Editable } from '@/ui/fields/Editable'
import { ErrorLine } from '@/ui/fields/ErrorLine'
import { Pill } from '@/ui/pills/Pill'
import { PillRow } from '@/ui/pills/PillRow'
import { BackBar } from '@/ui/screen/BackBar'
import { BottomNoteBar } from '@/ui/screen/BottomNoteBar'
import { Screen } from '@/ui/screen/Screen'
import { ScrollBody } from '@/ui/screen/ScrollBody'
import { KeepRoom } from '@/ui/states/KeepRoom'
import { LiveRegion } from '@/ui/states/LiveRegion'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { KindPills } from '../fields/KindPills'
import { startsAhead } from '../form/checks'
import type { WizardView } from '../form/useWizard'
import { failureTitle } from '../publish/usePublish'
import { type PhraseSheet, PhraseSheets } from './PhraseSheets'
import { phraseWords } from './phraseWords'
import { useHostedRecent } from './useHostedRecent'

/**
 * Not sticky, so it shows as a plain error line: the failure card and the «Попробовать ещё раз»
 * label are for sticky problems.
 */
const TOO_LATE = { message: 'Время уже прошло — выберите время в будущем.', sticky: false }

/** A new meeting as one sentence that is ready to publish. Each of its words opens a sheet that changes it. */
export function PhraseCreate({ opening, form, error, busy, places, change, publish, askForSteps }: WizardView) {
  const styles = useStyles()
  const { user } = useAuth()
  const body = useRef<ScrollView>(null)
  const recent = useHostedRecent()
  // Until the recent meetings are known, an organizer level stands in as a guess, and KeepRoom is
  // told to wait for them. Once they are there, their number alone decides: an empty list takes
  // the pill away even from a user with a level.
  const offersRepeat = recent ? recent.length > 0 : !!user?.organizerLevel
  // One value for all the sheets, so at most one of them is open; null closes them all.
  const [sheet, setSheet] = useState<PhraseSheet | null>(null)
  const [wasTooLate, setTooLate] = useState(false)
  usePageTitle('Новая встреча')
  // The time from useNow is passed in because the wording of the day depends on it.
  const { title, when, place, seats, hint } = phraseWords(form, opening, useNow())
  // The late start comes before an error from an earlier attempt, because the latest press ended
  // there and never reached publish.
  const problem = wasTooLate ? TOO_LATE : error
  // Changes three things together: the button's label, the card in place of the error line, and
  // the note, which no longer speaks of a missing place.
  const hasFailed = !!problem?.sticky
  // The button's promise to copy a link and the chat preview both hang on this one value, so they
  // appear together.
  const hasLink = opensByLink(form)

  const tryPublish = async () => {
    // Checked at the press and not while drawing: a form can lie open until its chosen time has
    // passed.
    const isAhead = startsAhead(form)
    // Set on both outcomes, so that a press with a valid start also clears the message of the
    // press before.
    setTooLate(!isAhead)
    // What goes wrong in publishing is not read from this call; it is shown through the `error`
    // prop.
    if (isAhead) await publish()
  }

  // The footer's note takes the first case that fits. A repeat without a place first says that the
  // place can be settled in the chat, and only with a place filled in does it list what a repeat
  // leaves out.
  return (
    <Screen
      header={<BackBar />}
      footer={
        <BottomNoteBar
          note={
            !place && !hasFailed
              ? 'Место уточним в чате — добавите позже'
              : opening.repeatOf
                ? 'Длительность, правила, секрет и «Как нас узнать» не повторяются — укажите заново'
                : 'Цель, правила и как нас узнать — на экране встречи'
          }
        >
          <PrimaryAction
            size="lg"
            label={hasFailed ? 'Попробовать ещё раз' : hasLink ? 'Создать и скопировать ссылку' : 'Создать встречу'}
            loading={busy}
            onPress={tryPublish}
          />
          <TextLink
            role="link"
            label="Все настройки по шагам ›"
            onPress={askForSteps}
            style={styles.link}
            textStyle={styles.linkLabel}
          />
        </BottomNoteBar>
      }
    >
      <ScrollBody ref={body} style={{ gap: 18 }}>
        <Text role="heading" style={styles.heading}>
          Новая встреча
        </Text>
        <Editable busy={busy} style={{ gap: 18 }}>
          {offersRepeat && (
            <KeepRoom until={!!recent}>
              <PillRow>
                <Pill size="sm" label="Повторить прошлую ›" onPress={() => setSheet('repeat')} />
              </PillRow>
            </KeepRoom>
          )}
          <PhraseCard
            hint={hint}
            segments={[
              { key: 'title', text: title.trim(), onPress: () => setSheet('title') },
              { key: 'time', text: when ?? 'когда?', onPress: () => setSheet('when') },
              { key: 'place', text: place || 'где?', onPress: () => setSheet('place') },
              { key: 'seats', text: seats, onPress: () => setSheet('seats') },
            ]}
          />
          {!!places.closedNote && <ErrorLine>{places.closedNote}</ErrorLine>}
          <KindPills type={form.type} change={change} />
          {hasLink && (
            <ChatPreviewCard
              hostName={user?.name}
              initials={user?.initials}
              avatarUrl={user?.avatarUrl}
              title={title.trim()}
              line={dotted(when, place, seats)}
            />
          )}
        </Editable>
        {problem && (
          // A long phrase pushes it out of sight.
          <View onLayout={() => body.current?.scrollToEnd()}>
            {hasFailed ? <Failure form={form} {...problem} /> : <ErrorLine>{problem.message}</ErrorLine>}
          </View>
        )}
      </ScrollBody>
      <PhraseSheets
        opening={opening}
        form={form}
        change={change}
        places={places}
        title={title}
        recent={recent ?? []}
        open={sheet}
        onOpen={setSheet}
      />
    </Screen>
  )
}

interface FailureProps extends Pick<WizardView, 'form'> {
  message: string
  /**
   * Left out counts as false. Only then does the text promise that nothing is lost; when the
   * meeting may already exist, the message stands alone.
   */
  mayBePublished?: boolean
}

/**
 * Gets the fields of `problem` spread into its props, and only for sticky problems. The alert role
 * has a screen reader announce the text when it appears.
 */
function Failure({ form, message, mayBePublished }: FailureProps) {
  const styles = useStyles()
  return (
    <InkCard>
      <LiveRegion role="alert" style={{ gap: 4 }}>
        <Text style={styles.failureTitle}>{failureTitle(form, mayBePublished)}</Text>
        <Text style={styles.failureBody}>
          {mayBePublished ? message : `Фраза на месте, ничего не потеряно. ${message}`}
        </Text>
      </LiveRegion>
    </InkCard>
  )
}

const useStyles = themedStyles(theme => ({
  heading: TEXT.hero(theme),
  link: { alignSelf: 'center', marginTop: 4 },
  linkLabel: { color: theme.muted },
  failureTitle: { ...TEXT.title(theme), color: theme.bg },
  failureBody: { ...TEXT.body(theme), color: theme.bg },
}))
