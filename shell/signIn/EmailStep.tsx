/*
 * Draws the address field of the sign-in, with its value, error and actions all taken from SignIn.
 */
import { TextField } from '@/ui/fields/TextField'

import { isEmail } from './rules'
import type { SignIn } from './useSignIn'

/**
 * The keyboard's send key does nothing for an invalid address or while busy.
 */
export function EmailStep({ email, error, busy, changeEmail, sendCode }: SignIn) {
  return (
    <TextField
      label="Email"
      placeholder="anna@example.com"
      value={email}
      onChangeText={changeEmail}
      error={error}
      keyboardType="email-address"
      autoCapitalize="none"
      autoCorrect={false}
      autoComplete="email"
      returnKeyType="send"
      submitBehavior="submit"
      onSubmitEditing={() => isEmail(email) && !busy && sendCode()}
    />
  )
}
