/*
 * Gathers what names and describes the activity: title, category, interests, the community it is
 * held for and a description. Inputs patch the form through `change`, and the parent decides by
 * `showErrors` when a blank title is reported. A community can't be chosen in this step, only
 * taken off. The description begins as a button and becomes a text area on request.
 */
import { nounsOf } from '@/lib/activities/rules'
import { ActionRow } from '@/ui/buttons/ActionRow'
import { TextArea } from '@/ui/fields/TextArea'
import { TextField } from '@/ui/fields/TextField'
import { Icon } from '@/ui/icons/Icon'
import { useTheme } from '@/ui/theme'

import { Field, OPTIONAL } from '../fields/Field'
import { KindPills } from '../fields/KindPills'
import { ListedRow } from '../fields/ListedRow'
import type { Fields } from '../form/activityForm'
import { InterestsField, type InterestsFieldProps } from './InterestsField'

/**
 * Goes to the title's dictation limit alone, while DESCRIPTION_MAX is the limit of the
 * description's text area.
 */
const DICTATED_TITLE_MAX = 120
const DESCRIPTION_MAX = 200

type DescriptionProps = Fields<'type' | 'description' | 'descriptionAsked'>
type Props = Fields<'title' | 'communityId' | 'communityName'> & InterestsFieldProps & DescriptionProps

export function StepBasics(props: Props & { showErrors: boolean }) {
  const { type, title, communityId, communityName, showErrors, change } = props
  const { ink } = useTheme()
  const titleLabel = `Название ${nounsOf(type).genitive}`
  // The title check trims, so a title of spaces counts as missing, yet the form keeps the text as
  // typed. The community row falls back to «сообщества» when the name is null, and its removal
  // clears id and name in one patch so that neither outlives the other.
  return (
    <>
      <Field label={titleLabel}>
        <TextField
          accessibilityLabel={titleLabel}
          placeholder="Например, «Кофе и код»"
          returnKeyType="next"
          left={<Icon name="ticket" size={18} color={ink} />}
          dictatePrompt={titleLabel}
          dictateLimit={DICTATED_TITLE_MAX}
          error={showErrors && !title.trim() ? 'Введите название' : undefined}
          value={title}
          onChangeText={text => change({ title: text })}
        />
      </Field>
      <Field label="Категория">
        <KindPills type={type} change={change} />
      </Field>
      <InterestsField {...props} />
      {communityId !== null && (
        <ListedRow
          mark={<Icon name="users" size={18} color={ink} />}
          title={`От имени ${communityName ?? 'сообщества'}`}
          titleLines={1}
          removeLabel="Снять сообщество"
          onRemove={() => change({ communityId: null, communityName: null })}
        />
      )}
      <DescriptionField {...props} />
    </>
  )
}

function DescriptionField({ type, description, descriptionAsked, change }: DescriptionProps) {
  // Either condition opens the text area. A form that arrives with a description shows it without
  // a tap, and `descriptionAsked` keeps the area in place while the text is still empty, or is
  // emptied again after the button was used.
  if (!descriptionAsked && !description) {
    return <ActionRow icon="plus" label="Добавить описание" onPress={() => change({ descriptionAsked: true })} />
  }
  return (
    <Field label="Что важно знать?" note={OPTIONAL}>
      <TextArea
        counted
        accessibilityLabel="Что важно знать"
        placeholder={`Например: формат ${nounsOf(type).genitive}, дресс-код, цели…`}
        dictatePrompt="Что важно знать"
        limit={DESCRIPTION_MAX}
        value={description}
        onChange={text => change({ description: text })}
      />
    </Field>
  )
}
