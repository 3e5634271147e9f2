/** The fields of the editor's first two steps. */
import { useAuth } from '@/lib/account/session'
import { TextLink } from '@/ui/buttons/TextLink'
import { Chips } from '@/ui/choices/Chips'
import { SwitchRow } from '@/ui/choices/SwitchRow'
import { toggled } from '@/ui/choices/toggled'
import { ErrorLine } from '@/ui/fields/ErrorLine'
import { TextArea } from '@/ui/fields/TextArea'
import { TextField } from '@/ui/fields/TextField'
import { CoverField } from '@/ui/photos/picking/CoverField'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { COMMUNITY_DESCRIPTION_MAX, interestOptions } from './editorRules'
import type { Editor } from './useCommunityEditor'

/**
 * The fields keep nothing themselves: values come from `form`, and each edit goes back as a patch
 * through `change`. The error sits on the name because an empty name is the only thing this step
 * can fail on. It is worked out anew from the form, so it disappears as soon as a name is typed.
 */
export function AboutStep({ editor: { form, change, cover, error } }: { editor: Editor }) {
  const styles = useStyles()
  // The cover isn't part of `form`: it has its own state and is uploaded separately. That is why
  // it is removed with `cover.reset()` and not with a patch.
  return (
    <>
      <TextField
        label="Название"
        placeholder="Например, «Бег в Сокольниках»"
        dictatePrompt="Название сообщества"
        error={error}
        value={form.name}
        onChangeText={name => change({ name })}
      />
      <TextArea
        label="О чём оно"
        placeholder="Кто собирается, как часто и зачем"
        dictatePrompt="О чём это сообщество"
        limit={COMMUNITY_DESCRIPTION_MAX}
        value={form.description}
        onChange={description => change({ description })}
      />
      <TextField label="Город" placeholder="Необязательно" value={form.city} onChangeText={city => change({ city })} />
      <CoverField cover={cover} hint="Одна картинка — лицо сообщества" />
      {!!cover.url && <TextLink label="Убрать обложку" onPress={() => cover.reset()} style={styles.centered} />}
    </>
  )
}

/**
 * Needs at least one interest to be complete, and shows the error under the chips since no single
 * field is to blame. The approval switch can't fail: both of its values are allowed.
 */
export function InterestsStep({ editor: { form, change, error } }: { editor: Editor }) {
  const styles = useStyles()
  // Without a signed-in user, or with one who has no tags, the list simply begins with the common
  // interests.
  const ownTags = useAuth().user?.interestTags ?? []
  // The chosen tags are passed among the options as well, so a tag that is neither the user's own
  // nor a common one still has a chip and can be switched off. A toggle sends the whole new list,
  // because `change` replaces a field and doesn't merge into it.
  return (
    <>
      <Text style={styles.note}>
        По этим словам сообщество найдут на экране интереса. Ваши собственные интересы стоят первыми.
      </Text>
      <Chips
        options={interestOptions(ownTags, form.interestTags)}
        selected={form.interestTags}
        onToggle={tag => change({ interestTags: toggled(form.interestTags, tag) })}
      />
      {!!error && <ErrorLine>{error}</ErrorLine>}
      <SwitchRow
        title="Одобрять заявки вручную"
        hint="Иначе люди вступают сразу"
        value={form.requiresApproval}
        onChange={requiresApproval => change({ requiresApproval })}
      />
    </>
  )
}

const useStyles = themedStyles(theme => ({
  centered: { alignSelf: 'center' },
  note: TEXT.hint(theme),
}))
