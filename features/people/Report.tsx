/** A complaint about a person, a meeting, a message or a review. */
import { useState } from 'react'

import { didNothing } from '@/lib/client/api'
import { notifyFailure } from '@/lib/client/problems'
import { sendReport } from '@/lib/people/api'
import type { ReportReason, ReportWrite } from '@/lib/records'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { Section } from '@/ui/cards/Section'
import { TextField } from '@/ui/fields/TextField'
import { Header } from '@/ui/screen/Header'
import { Screen } from '@/ui/screen/Screen'
import { ScrollBody } from '@/ui/screen/ScrollBody'
import { useFormBack } from '@/ui/screen/useFormBack'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'
import { notify } from '@/ui/toast/toast'

import { Reasons } from './report/Reasons'
import { ReportSent } from './report/ReportSent'

/**
 * Used for typing and for dictation, so both ways of filling the field stop at the same length.
 */
const COMMENT_MAX = 2000

interface Props {
  /**
   * Says what is reported. The reason and the comment are left out of the type because the form
   * supplies them.
   */
  about: Omit<ReportWrite, 'reason' | 'comment'>
  /** Of what is reported; only shown. */
  name?: string
}

/**
 * The stage goes from `writing` to `sending` and then to `sent`, or back to `writing` after a
 * failure. Reason and comment are separate state, so they survive a failed attempt and can be sent
 * again as they are.
 */
export function Report({ about, name }: Props) {
  const styles = useStyles()
  const [reason, setReason] = useState<ReportReason>()
  const [comment, setComment] = useState('')
  const [stage, setStage] = useState<'writing' | 'sending' | 'sent'>('writing')
  // `isSent` is already true while the complaint is on its way, and turns false again if sending
  // fails and the text is once more only here.
  useFormBack({ typed: comment, isSent: stage !== 'writing' })

  const send = () => {
    // The button is disabled without a reason; the check also narrows the type for the call below.
    if (!reason) return
    setStage('sending')
    // A comment of spaces alone trims to an empty string and is sent as undefined. The failure
    // handler is the second argument of `then`, so it answers for the sending only.
    return sendReport({ ...about, reason, comment: comment.trim() || undefined }).then(
      () => setStage('sent'),
      error => {
        // Two kinds of failure are told apart: either the request surely had no effect, or its
        // outcome is unknown. In the second case the user must not be told that it failed, only
        // that sending again does no harm.
        if (didNothing(error)) notifyFailure('Не удалось отправить жалобу')
        else
          notify('Жалоба могла дойти', 'Связь прервалась. Если сомневаетесь, отправьте ещё раз: лишней она не будет.')
        setStage('writing')
      },
    )
  }

  // Replaces the whole form. Blocking is advised for anything but a review.
  if (stage === 'sent') return <ReportSent advisesBlocking={!about.reviewId} />

  return (
    <Screen header={<Header title="Пожаловаться" />}>
      <ScrollBody style={styles.content}>
        {!!name && <Text style={styles.note}>На: {name}</Text>}
        <Section title="Что случилось?">
          <Reasons chosen={reason} onChoose={setReason} />
        </Section>
        <Section title="Подробности">
          <TextField
            accessibilityLabel="Подробности"
            placeholder="Что произошло, когда, с кем"
            multiline
            maxLength={COMMENT_MAX}
            dictatePrompt="Что произошло"
            dictateLimit={COMMENT_MAX}
            value={comment}
            onChangeText={setComment}
            style={styles.comment}
          />
        </Section>
        <Text style={styles.note}>
          Текст жалобы видят только те, кто её разбирает. Тому, на кого жалуются, он не показывается.
        </Text>
        {!reason && <Text style={styles.note}>Выберите причину — тогда жалобу можно отправить.</Text>}
        <PrimaryAction size="lg" label="Отправить" disabled={!reason} loading={stage === 'sending'} onPress={send} />
      </ScrollBody>
    </Screen>
  )
}

const useStyles = themedStyles(theme => ({
  content: { gap: 12 },
  comment: { minHeight: 96 },
  note: TEXT.note(theme),
}))
