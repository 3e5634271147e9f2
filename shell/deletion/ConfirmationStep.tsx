/*
 * Draws the step of account deletion where the code from the mail is typed. The text is kept here,
 * while the requests belong to the parent: it receives the code through onDelete and the wish for
 * another one through onRequestCode, and reports back through `work`. That value locks the two
 * actions against each other, so no new code is asked for during a deletion, nor the other way
 * round.
 */
import { useState } from 'react'

import { Button } from '@/ui/buttons/Button'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { TextField } from '@/ui/fields/TextField'
import { goBack } from '@/ui/screen/goBack'
import { Text } from '@/ui/Text'
import { Fonts, Type } from '@/ui/theme'

import { useStepStyles } from './stepStyles'

const MIN_CODE_LENGTH = 4

/** Not for the placeholder. */
const DIGITS = { fontFamily: Fonts.black, fontSize: Type.amount, letterSpacing: 6 }

/** What the screen waits for. */
export type DeletionWork = 'sending' | 'deleting'

interface Props {
  /** The address the code went to; empty when the service didn't tell. */
  email: string
  /**
   * Null while nothing runs. The cancel button ignores it and stays usable.
   */
  work: DeletionWork | null
  onDelete: (code: string) => void
  onRequestCode: () => void
}

export function ConfirmationStep({ email, work, onDelete, onRequestCode }: Props) {
  const step = useStepStyles()
  const [text, setText] = useState('')
  // Both the length check and onDelete use the trimmed text: ' 123 ' is five characters long but
  // yields a code of three, so deletion stays disabled.
  const code = text.trim()
  return (
    <>
      <Text role="heading" level={2} style={step.title}>
        Подтвердите, что это вы
      </Text>
      <Text style={step.note}>
        {`Мы отправили код на ${email || 'вашу почту'}. Введите его, чтобы удалить аккаунт.`}
      </Text>
      <TextField
        aria-label="Код подтверждения"
        placeholder="Код из письма"
        value={text}
        onChangeText={setText}
        keyboardType="number-pad"
        maxLength={10}
        autoFocus
        style={text ? DIGITS : undefined}
      />
      <Button
        variant="danger"
        label="Удалить аккаунт"
        onPress={() => onDelete(code)}
        disabled={code.length < MIN_CODE_LENGTH || work === 'sending'}
        loading={work === 'deleting'}
      />
      <SecondaryAction
        label="Отправить код ещё раз"
        onPress={onRequestCode}
        disabled={work === 'deleting'}
        loading={work === 'sending'}
      />
      <PrimaryAction label="Отмена" onPress={goBack} />
    </>
  )
}
