/*
 * Lets the host type the purpose of the meeting and choose its rules, from preset chips or in
 * their own words. Nothing is kept here: edits go out through `change`, either as a patch of
 * fields or as a function that gets the form. Own rules are listed as rows with a remove button,
 * and the entry field for a new one is shown only while `rules` is shorter than RULES_LIMIT.
 */
import { PURPOSE_MAX, RULE_MAX, RULE_PRESETS, RULES_LIMIT } from '@/lib/activities/limits'
import { Chips } from '@/ui/choices/Chips'
import { TextField } from '@/ui/fields/TextField'

import { EntryField } from '../fields/EntryField'
import { Field, OPTIONAL } from '../fields/Field'
import { ListedRow } from '../fields/ListedRow'
import type { Fields } from '../form/activityForm'
import { toggledRule, withOwnRule } from '../form/choices'

export function PurposeRulesFields({ purpose, rules, ruleDraft, change }: Fields<'purpose' | 'rules' | 'ruleDraft'>) {
  // Only presets are given to the chips as options, so other rules need rows of their own. The Set
  // matters because the rule's text is also the React key of its row: two equal rules 'a' give one
  // row, and its remove button filters out both copies.
  const ownRules = [...new Set(rules)].filter(rule => RULE_PRESETS.every(preset => preset !== rule))
  return (
    <>
      <Field
        label="Зачем собираемся?"
        note={OPTIONAL}
        hint="Одной фразой — не «кофе», а ради чего: «познакомиться с соседями по дому»."
      >
        <TextField
          // One line has no room for the placeholder.
          multiline
          submitBehavior="blurAndSubmit"
          accessibilityLabel="Зачем собираемся"
          placeholder="Например: обсудить книгу и найти, с кем бегать"
          maxLength={PURPOSE_MAX}
          value={purpose}
          onChangeText={text => change({ purpose: text })}
        />
      </Field>
      <Field label="Правила вечера" note="До трёх" hint="Видны до записи: «Пойду» значит согласие с ними.">
        <Chips options={RULE_PRESETS} selected={rules} onToggle={rule => change(form => toggledRule(form, rule))} />
        {ownRules.map(rule => (
          <ListedRow
            key={rule}
            title={rule}
            removeLabel={`Убрать правило «${rule}»`}
            onRemove={() => change({ rules: rules.filter(other => other !== rule) })}
          />
        ))}
        {rules.length < RULES_LIMIT && (
          <EntryField
            label="Своё правило"
            placeholder="Своё правило"
            maxLength={RULE_MAX}
            value={ruleDraft}
            onChangeText={text => change({ ruleDraft: text })}
            addLabel="Добавить правило"
            onAdd={() => change(withOwnRule)}
          />
        )}
      </Field>
    </>
  )
}
