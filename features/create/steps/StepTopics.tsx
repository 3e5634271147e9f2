/*
 * Builds the host's list of topics, with an entry field while there are fewer than
 * TOPICS_PER_PERSON. The text being typed stays in `topicDraft`, apart from the list, until it is
 * added. Removal goes by position, so of two equal topics only the tapped one disappears.
 */
import { TOPIC_MAX_LENGTH, topicPlaceholder, TOPICS_PER_PERSON } from '@/lib/activities/topics'

import { EntryField } from '../fields/EntryField'
import { Field, OPTIONAL } from '../fields/Field'
import { ListedRow } from '../fields/ListedRow'
import type { Fields } from '../form/activityForm'
import { topicsOf } from '../form/choices'

export function StepTopics({ type, draftTopics, topicDraft, change }: Fields<'type' | 'draftTopics' | 'topicDraft'>) {
  // Reads the form handed to the updater, not the rendered props. A draft of spaces gives an empty
  // patch and stays as typed. Otherwise the new list and the emptied draft go out in one patch, so
  // a repeated add finds nothing to add.
  const add = () => change(form => (form.topicDraft.trim() ? { draftTopics: topicsOf(form), topicDraft: '' } : {}))
  return (
    <Field
      label="О чём поговорим"
      note={OPTIONAL}
      hint="По этому списку решают, идти ли. Остальное добавят участники, когда вступят."
    >
      {draftTopics.map((topic, index) => (
        <ListedRow
          // Two topics may read the same.
          key={`${index} ${topic}`}
          mark="💬"
          title={topic}
          removeLabel={`Убрать тему «${topic}»`}
          onRemove={() => change({ draftTopics: draftTopics.filter((_, place) => place !== index) })}
        />
      ))}
      {draftTopics.length < TOPICS_PER_PERSON && (
        <EntryField
          label="Тема"
          placeholder={topicPlaceholder(type)}
          maxLength={TOPIC_MAX_LENGTH}
          value={topicDraft}
          onChangeText={text => change({ topicDraft: text })}
          addLabel="Добавить тему"
          onAdd={add}
        />
      )}
    </Field>
  )
}
