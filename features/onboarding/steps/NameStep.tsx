/*
 * Collects the name and an optional photo, finds a nickname if there is none yet, and sends them
 * all in one save. Typed text lives in local state, and its trimmed form is what gets judged and
 * sent. The photo picker uploads on its own and only its resulting address joins the save. Picker
 * and save each have their own error, and the picker's is shown first.
 */
import { useState } from 'react'
import { View } from 'react-native'

import { useOnboarding } from '@/features/onboarding/OnboardingProvider'
import { StepShell } from '@/features/onboarding/StepShell'
import { findNickname } from '@/lib/account/nicknameCheck'
import { useAuth } from '@/lib/account/session'
import { useBusy } from '@/lib/async/useBusy'
import { TextLink } from '@/ui/buttons/TextLink'
import { Icon } from '@/ui/icons/Icon'
import { useQuestion } from '@/ui/sheets/useQuestion'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles, useTheme } from '@/ui/theme'

import { PhotoButton } from '../answering/PhotoButton'
import { StepField } from '../answering/StepField'
import { useNewcomerPhoto } from '../answering/useNewcomerPhoto'
import { useSaveAnswer } from '../answering/useSaveAnswer'

const NO_NICKNAME = 'Не удалось подобрать никнейм. Попробуйте ещё раз.'

/** The first name, and a nickname made of it behind the scenes. */
export function NameStep() {
  const styles = useStyles()
  const { ink } = useTheme()
  const { draft } = useOnboarding()
  const { user, signOut } = useAuth()
  const { ask, sheet } = useQuestion()
  const [isLeaving, whileLeaving] = useBusy()
  const picker = useNewcomerPhoto()
  const { error, setError, refuse, save } = useSaveAnswer()
  // An earlier answer in the draft wins over the account. With ?? even an empty string in the
  // draft counts as an answer and is kept.
  const [typedFirstName, setFirstName] = useState(draft.firstName ?? user?.firstName ?? '')
  const [typedLastName, setLastName] = useState(draft.lastName ?? user?.lastName ?? '')
  const firstName = typedFirstName.trim()
  const lastName = typedLastName.trim()
  // A draft without the flag does not ask, yet a last name known from the draft or the account is
  // still sent.
  const asksLastName = draft.needLastName === true

  /** Keeps the next button disabled. */
  const problem =
    (!firstName && 'Укажите имя') ||
    (asksLastName && !lastName && 'Укажите фамилию') ||
    (picker.busy && 'Подождите — фото ещё загружается.')

  // Repeats the check behind the disabled button, so an incomplete answer is refused even if this
  // gets called.
  const next = async () => {
    if (problem) return refuse(problem)
    // Both errors are cleared, since a leftover photo error would hide whatever the save reports.
    setError(null)
    picker.setError(null)
    // With || an empty nickname falls through to the next source. The service is asked only when
    // neither draft nor account has one, so going through this step again keeps the nickname.
    const nickname = draft.nickname || user?.nickname?.trim() || (await findNickname(firstName))
    if (!nickname) return refuse(NO_NICKNAME)
    const { avatarUrl } = picker
    // Empty values are left out of the body, not sent as blanks: "Пётр" without last name or photo
    // sends just firstName and nickname. A nickname taken in the meantime gets the same text as
    // one that could not be found.
    return save(
      { firstName, nickname, ...(lastName && { lastName }), ...(avatarUrl && { avatarUrl }) },
      { taken: NO_NICKNAME },
    )
  }

  const askToLeave = () =>
    ask({
      title: 'Войти с другой почтой?',
      message: `Сейчас вы вошли с почтой ${user?.email}.`,
      confirm: 'Выйти',
      icon: 'logout',
      harmless: true,
      // While signing out runs, isLeaving disables the link and makes the step busy, so neither
      // can be pressed again.
      onConfirm: () => whileLeaving(signOut),
    })

  return (
    <StepShell
      step="name"
      title="Как вас зовут?"
      onNext={next}
      nextDisabled={!!problem}
      busy={picker.busy || isLeaving}
      error={picker.error ?? error}
    >
      <View style={styles.form}>
        <PhotoButton picker={picker} size={104} invitation="Добавить фото">
          <Icon name="camera" size={30} color={ink} />
        </PhotoButton>
        <StepField
          label="Имя"
          placeholder="Как к вам обращаться"
          dictatePrompt="Имя"
          value={typedFirstName}
          onChangeText={setFirstName}
        />
        {asksLastName && (
          <StepField
            label="Фамилия"
            placeholder="Ваша фамилия"
            dictatePrompt="Фамилия"
            value={typedLastName}
            onChangeText={setLastName}
          />
        )}
        <Text style={styles.hint}>
          {asksLastName ? 'С фото на встречи зовут чаще.' : 'С фото на встречи зовут чаще. Фамилия не нужна.'}
        </Text>
        <TextLink
          underlined
          label={isLeaving ? 'Выходим…' : 'Войти с другой почтой'}
          disabled={isLeaving}
          onPress={askToLeave}
          style={styles.otherEmail}
          textStyle={styles.hint}
        />
      </View>
      {picker.sheetNode}
      {sheet}
    </StepShell>
  )
}

const useStyles = themedStyles(theme => ({
  form: { gap: 20 },
  hint: { ...TEXT.detail(theme), lineHeight: 20 },
  otherEmail: { alignSelf: 'flex-start' },
}))
