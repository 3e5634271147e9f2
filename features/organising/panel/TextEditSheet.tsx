/*
 * Edits one of the host's texts in a sheet, with wording and length taken from TEXTS by field.
 * What is typed becomes the draft in useEditSheet, textChange turns it into a change, and
 * submitting either saves that or shows why it was refused.
 */
import { useState } from 'react'

import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { ErrorLine } from '@/ui/fields/ErrorLine'
import { TextField } from '@/ui/fields/TextField'
import { SheetFrame } from '@/ui/sheets/SheetFrame'

import { storedText, textChange, type TextFieldName, TEXTS } from './hostTexts'
import { type EditSheetProps, useEditSheet } from './useEditSheet'

const INPUT_HEIGHT = { minHeight: 84 }

export function TextEditSheet({ field, ...sheet }: EditSheetProps & { field: TextFieldName }) {
  const { draft, setDraft, saving, close, save } = useEditSheet<string>(sheet)
  const { title, placeholder, maxLength } = TEXTS[field]
  const text = draft ?? storedText(sheet.activity, field)
  // Undefined means untouched, null means refused rules. Clearing the field makes the draft '',
  // which is still a change, so the test is against undefined and not for truthiness.
  const change = draft === undefined ? undefined : textChange(field, draft)
  const [isRefused, setIsRefused] = useState(false)

  const submit = () => {
    // The error waits for a press on save and disappears once the text fits, because the footer
    // also checks the current change.
    setIsRefused(change === null)
    // An untouched text passes undefined to `save`, which then closes the sheet without a request.
    return change === null ? undefined : save(change)
  }

  return (
    <SheetFrame
      visible={sheet.visible}
      onClose={close}
      title={title}
      busy={saving}
      footer={
        <>
          {isRefused && change === null && <ErrorLine>До трёх правил, каждое до 80 знаков</ErrorLine>}
          <PrimaryAction size="lg" label="Сохранить" loading={saving} onPress={submit} />
        </>
      }
    >
      <TextField
        accessibilityLabel={title}
        placeholder={placeholder}
        value={text}
        onChangeText={setDraft}
        maxLength={maxLength}
        multiline
        style={INPUT_HEIGHT}
      />
    </SheetFrame>
  )
}
